namespace PawBrawl.Services.Input;

/// <summary>OnPress and OnRelease last one frame. Of several pads the largest value counts.</summary>
public enum EButtonState { Released, OnPress, OnRelease, Pressed, Count }
