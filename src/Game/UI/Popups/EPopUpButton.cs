/*
 * Names the six buttons of a popup, from 0; Count equals 6.
 */
namespace PawBrawl.UI.Popups;

public enum EPopUpButton { Cancel, Retry, Validate, Close, NextLevel, Home, Count }
