using System.Globalization;
using PawBrawl.Data.Saves;
using PawBrawl.Tutorials.Level.Steps;

namespace PawBrawl.Tutorials.Level;

/// <summary>Remembers which part of the training the player has reached, also when he closes the game in the middle of it.</summary>
public sealed partial class PBLevelFTUEManager
{
    /// <summary>The player has reached the place where the next part begins.</summary>
    public void BeginPart(EPBLevelFTUESubState step) =>
        Remember(string.Create(CultureInfo.InvariantCulture, $"{step} {m_ColliderActionsIndex} {m_GateIndex} {m_BotsSpawnerIndex} {m_CrystalsClusterIndex}"));

    static void Remember(string lesson)
    {
        ProgressionSave.Lesson = lesson;
        ProgressionSave.ForceSave();
    }

    /// <summary>Puts the player where the part begins at which he was last. None when he was still at the first.</summary>
    EPBLevelFTUESubState? GoOnWhereHeWas()
    {
        if (ProgressionSave.Lesson.Split(' ') is not [var name, .. { Length: 4 } groups] || !Enum.TryParse(name, out EPBLevelFTUESubState step)) return null;
        if (Array.ConvertAll(groups, static group => int.TryParse(group, CultureInfo.InvariantCulture, out int index) ? index : -1) is not [var marker, var gate, var rivals, var crystals]) return null;
        // The arena may have changed since.
        if (GetColliderActions(marker - 1) is not [var reached, ..] || gate < 0 || gate > m_GatesList.Count || rivals < 0 || rivals > m_BotSpawners.Count || crystals < 0 || crystals > m_CrystalsCluster.Count) return null;
        (m_ColliderActionsIndex, m_GateIndex, m_BotsSpawnerIndex, m_CrystalsClusterIndex) = (marker, gate, rivals, crystals);
        for (int passed = 0; passed < gate; passed++) LetBuddiesAhead(passed);
        UserPlayer.Live()?.RPC_Teleport(reached.Object.Position);
        ChangeRespawnPoint(reached.Object);
        return step;
    }
}
