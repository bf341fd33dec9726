using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Hud.Buttons;

/// <summary>A button for what an avatar does by itself.</summary>
public sealed class ActionCooldownButton : CooldownButton<EVoduzActionInput>;
