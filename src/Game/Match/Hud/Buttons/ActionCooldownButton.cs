using PawBrawl.Match.Control;

namespace PawBrawl.Match.Hud.Buttons;

/// <summary>A button for what an avatar does by itself.</summary>
public sealed class ActionCooldownButton : CooldownButton<EVoduzActionInput>;
