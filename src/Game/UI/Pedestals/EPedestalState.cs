/*
 * Names the three states of a pedestal, from 0; Count equals 3.
 */
namespace PawBrawl.UI.Pedestals;

public enum EPedestalState { Ready, Waiting, Local, Count }
