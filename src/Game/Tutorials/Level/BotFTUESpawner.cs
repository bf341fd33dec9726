using PawBrawl.Data.Creatures;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Hud;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;

namespace PawBrawl.Tutorials.Level;

/// <summary>A place in the training arena where a rival comes when the lesson wants one.</summary>
public sealed class BotFTUESpawner : TQBehaviour
{
    const string c_FTUEBotName = "VoduzBotFTUEPB";
    const int c_Crystals = 40, c_NumbersOfStep = 10;

    /// <summary>Number of the lesson that this place belongs to.</summary>
    [Setting] int m_StepIndex = -1;

    /// <summary>-1 for as much as everybody has.</summary>
    [Setting] int m_BotMaxLife = -1;

    /// <summary>The crystal that the rival mines; none for any.</summary>
    [Setting] CrystalBaseNetworker? m_CrystalNetworker;

    /// <summary>What the rival may strike; empty for everything.</summary>
    [Setting] EPBType[] m_Targets = [];

    /// <summary>For developers: what all bots are about.</summary>
    public static void LaunchBotMissionTool()
    {
        if (PawBrawlGameUI.Instance.Live() is { } ui) PawBrawlRessourcesHelper.LoadMissionEvaluationScreen().Live()?.Copy(ui.Object.Parent, keepName: true).SetActive(true);
    }

    /// <summary>For the host. The rival gets no player's seat, or it would wear the player's name and its knock-outs would count as his.</summary>
    public VoduzNetworker? SpawnBot()
    {
        if (PawBrawlRunner.Runner is not { } runner || PawBrawlRessourcesHelper.LoadVoduz<SceneObject>(c_FTUEBotName) is not { } template) return null;
        var number = new PlayerRef(PlayerRef.c_FirstBot + m_StepIndex * c_NumbersOfStep + Object.SiblingIndex);
        var made = runner.Spawn(template, Object.Position, Object.Rotation, number, (_, o) =>
        {
            if (o.Get<VoduzNetworker>() is not { } avatar) return;
            (avatar.ControllerPilot, avatar.Team) = (EPBControllerPilot.InputBot, EPawBrawlTeam.Yellow);
            if (o.Get<BotFTUEHandler>() is not { } handler) return;
            avatar.Weapon = nameof(EVoduzWeapon.Hammer);
            (handler.StepIndex, handler.BotMaxLife, handler.CrystalToMine, handler.Targets) = (m_StepIndex, m_BotMaxLife, m_CrystalNetworker, m_Targets);
        }).Get<VoduzNetworker>();
        if (made != null) made.CrystalCount = c_Crystals;
        return made;
    }
}
