namespace PawBrawl.UI.Helpers;

/// <summary>A text that tools do not show openly. Waits for its first user.</summary>
[Settings]
public sealed class HiddenString
{
    [Setting("Value")] string m_Value = "";

    public string Value => m_Value;

    public static implicit operator string(HiddenString hidden) => hidden.m_Value;
    public override string ToString() => m_Value;
}
