using PawBrawl.App.Boot;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Services.Screens;

namespace PawBrawl.App.Screens;

/// <summary>Tells the player in the lobby that his disk is full, once until there is room again: whatever he does now may be lost.</summary>
public sealed class FullDiskNotice : TQObject
{
    const double c_Interval = 5;

    bool m_IsTold;
    double m_NextLook;

    public override void Update()
    {
        base.Update();
        if (World.Clock.RealTime < m_NextLook) return;
        m_NextLook = World.Clock.RealTime + c_Interval;
        if (!IO.IsDiskFull) m_IsTold = false;
        else if (!m_IsTold && !BlackFader.IsCovering && !LoadingScreen.IsShowing && GameManager.Instance is { GameScene: EGameScene.PBMainLobby or EGameScene.None })
        {
            m_IsTold = true;
            Main.PopUpInfo(Localization.GetLocalizedText("FullDisk"), title: Localization.GetLocalizedText("FullDisk.Title"), popupVariant: "PawBrawl/Common/InfoBluePopup");
        }
    }
}
