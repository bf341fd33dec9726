namespace PawBrawl.UI.Buttons;

public enum EPopUpButton { Cancel, Retry, Validate, Close, NextLevel, Home, Count }
