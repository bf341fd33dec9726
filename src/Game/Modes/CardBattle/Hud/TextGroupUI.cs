/*
 * Writes one string to all texts below this object, hidden ones included; null is written as
 * empty. Reading gives the first text, or null where there is none.
 */
using PawBrawl.Engine.Interface;

namespace PawBrawl.Modes.CardBattle.Hud;

/// <summary>Several texts that say the same.</summary>
public sealed class TextGroupUI : TQBehaviour
{
    List<Text> m_Texts = [];

    [NotSetting]
    public string? Text
    {
        get => m_Texts is [var first, ..] ? first.Value : null;
        set
        {
            foreach (var text in m_Texts) text.Value = value ?? "";
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Texts = Object.GetAll<Text>(includeInactive: true);
    }
}
