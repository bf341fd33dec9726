namespace PawBrawl.Match.Flow;

public enum ESkyboxType { Menu, Play, Count }
