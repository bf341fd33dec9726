namespace PawBrawl.Engine.Interface;

/// <summary>How a control looks and answers at the moment.</summary>
public enum EControlState { Normal, Hovered, Pressed, Disabled }
