/*
 * Polls the battle's remaining time each frame, but writes the text only when the whole second
 * changes. Without battle data it shows 00:00.
 */
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.CardBattle.Flow;

namespace PawBrawl.Modes.CardBattle.Hud;

/// <summary>What is left of the battle's time.</summary>
public sealed class TimerUI : TQBehaviour
{
    Text m_TimerText = null!;
    /// <summary>
    /// Starts at a value that differs from 0, so that a first time of 00:00 is written as well.
    /// </summary>
    int m_Shown = -1;

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_TimerText, "TimerText");
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var left = InGameBattleState.BattleData?.Timer ?? TimeSpan.Zero;
        if (m_TimerText == null || (int)left.TotalSeconds == m_Shown) return;
        m_Shown = (int)left.TotalSeconds;
        m_TimerText.Value = left.ToString(@"mm\:ss");
    }
}
