/*
 * Warns the player in one speech, while the mine and the rivals of the fight that follows are
 * already brought in.
 */
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Tutorials.Layer;

namespace PawBrawl.Tutorials.Level.Steps.Instructions;

/// <summary>Somebody else wants the crystals.</summary>
public sealed class InstructionPlayerKnocktoutBot(PBLevelFTUEManager manager) : FTUEInstructionState(manager, EPBLevelFTUESubState.InstructionPlayerKnockoutBot, EPBLevelFTUESubState.PlayerKnockoutBot,
    Says("LookOut", EDrZavaruzaExpression.Cheeky))
{
    protected override void StartStep()
    {
        SpawnCrystalMine();
        SpawnBotsFor(EPBLevelFTUESubState.PlayerKnockoutBot);
        // Read after SpawnBotsFor, so that the new rivals are meant. Their mission waits for
        // OnInitialized.
        foreach (var bot in BotToKill)
            if (bot.Get<BotFTUEHandler>() is { } handler) handler.OnInitialized += static ready => ready.SetNewMission(EBotMissionState.FTUEHarvest);
        base.StartStep();
    }
}
