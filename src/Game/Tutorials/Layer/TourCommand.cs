using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Loadouts;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Scripting;
using PawBrawl.Menus.Rewards;

namespace PawBrawl.Tutorials.Layer;

/// <summary>The lobby opens anew for a player who has reached that step of its tour and done all before it; "match" leads on into his first match.</summary>
sealed class TourCommand : ScriptCommand
{
    public override string Usage => "tour match|0|1|2|3";

    public override void Begin(string[] args)
    {
        bool isMatch = args[0] == "match";
        int step = isMatch ? 0 : Number(args[0]);
        PBFTUEManager.DebugResetFTUEData();
        PBFTUEManager.EndFTUEStep(FTUEType.Level);
        if (step > 0) PBFTUEManager.EndFTUEStep(FTUEType.VivuvevIvovaruva);
        for (int i = 0; i < step; i++) PBFTUEManager.EndFTUEStep(FTUEType.UI);
        for (int i = 0; i < (isMatch ? 0 : step < 3 ? 1 : 2); i++) PBFTUEManager.EndFTUEStep(FTUEType.BotGame);
        if (!isMatch) PBFTUEManager.NewStepUnlocked(FTUEType.UI);
        // By then the adventure has given him a buddy, and shows it here.
        if (step > 0) FTUERewards.EarnReward(new(FTUEType.VivuvevIvovaruva, "0.1", Leave, Leave));
        else Leave();
    }

    static void Leave() => (GameManager.Instance.Live() ?? throw new InvalidOperationException("No scene is running.")).ChangeScene(EGameScene.PBMainLobby);
}
