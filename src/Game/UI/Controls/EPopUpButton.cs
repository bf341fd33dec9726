namespace PawBrawl.UI.Controls;

public enum EPopUpButton { Cancel, Retry, Validate, Close, NextLevel, Home, Count }
