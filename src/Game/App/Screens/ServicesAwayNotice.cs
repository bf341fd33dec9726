using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Controls;
using PawBrawl.UI.Layout;

namespace PawBrawl.App.Screens;

/// <summary>Says so on the lobby's screens for as long as the services do not answer: most of what the player presses there does nothing. Shows copies of the notice below it.</summary>
public sealed class ServicesAwayNotice : TQBehaviour
{
    SceneObject m_Template = null!;
    MenuNotification? m_Notice;

    static bool IsWanted => GraphQLManagerPawBrawl.AreServicesAway && !BlackFader.IsCovering && !LoadingScreen.IsShowing && GameManager.Instance is { GameScene: EGameScene.PBMainLobby or EGameScene.None };

    protected override void OnCreate()
    {
        base.OnCreate();
        FindGameObject(out m_Template, "Template", setActive: false);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        bool isWanted = IsWanted;
        if (isWanted == (m_Notice.Live() != null)) return;
        if (isWanted)
        {
            var copy = m_Template.Copy(m_Template.Parent);
            copy.SetActive(true);
            CanvasUtility.SetSortingOrder(copy, ECanvasSortingLayer.ImportantUI, 0);
            m_Notice = copy.Get<MenuNotification>()!;
            (m_Notice.Text, m_Notice.LifeTime) = (Localization.GetLocalizedText("ServicesAway"), float.PositiveInfinity);
        }
        else
        {
            m_Notice!.Leave();
            m_Notice = null;
        }
    }
}
