using PawBrawl.App.Flow;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Hud;
using PawBrawl.Tutorials.Hand;

namespace PawBrawl.Tutorials.Menus;

/// <summary>Tips in the first matches against bots. Whoever runs the match stops it while the player is asked whether to skip.</summary>
public sealed class PBGameVersusBotMenuState : PBFTUEInstructionMenuState
{
    TutorialInput? m_UltimateButtonClickAnim, m_CustomClickAnim;

    public PBGameVersusBotMenuState() : base(EAppState.PBInstructionGameVsBotsMenu) => (m_PausesForQuestion, m_Breath) = (true, c_Breath);

    /// <summary>The way out makes room for the controls of the fight.</summary>
    public void ClearCorner()
    {
        if (m_GuiPrefab.Live() is { } screen && screen.Find("SkipFTUE")?.Get<Area>() is { } skip && screen.Find("SkipInFight")?.Get<Area>() is { } place) skip.AnchoredPosition = place.AnchoredPosition;
    }

    public void HighlightUltimate(bool active) => Highlight(ref m_UltimateButtonClickAnim, active, PawBrawlUI.Instance.Live()?.VoduzUltimateAction.Live()?.Object);
    public void HighLightUIButton(bool active, SceneObject? target) => Highlight(ref m_CustomClickAnim, active, target);
}
