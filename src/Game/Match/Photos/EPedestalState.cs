namespace PawBrawl.Match.Photos;

public enum EPedestalState { Ready, Waiting, Local, Count }
