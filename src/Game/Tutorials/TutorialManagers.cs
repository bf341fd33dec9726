using PawBrawl.App.Flow;
using PawBrawl.Tutorials.Adventure;
using PawBrawl.Tutorials.Layer;
using PawBrawl.Tutorials.Level;
using PawBrawl.Tutorials.Lobby;

namespace PawBrawl.Tutorials;

/// <summary>Makes the objects that run the lessons (each ends with its parent; the one without a parent, with the scene), and tells what the tour does next.</summary>
public static class TutorialManagers
{
    extension(PBFTUEManager)
    {
        public static PBLevelFTUEManager InstantiateFTUELevelManager(SceneObject parent) => Make<PBLevelFTUEManager>(parent);
        public static PBFirstGameVSBotManager InstantiateFirstGameVSBotManager(SceneObject parent) => Make<PBFirstGameVSBotManager>(parent);
        public static PBFTUEUIManager InstantiateFTUEUIManager(SceneObject parent) => Make<PBFTUEUIManager>(parent);
        public static PBFTUEVivuvevIvovaruvaManager InstantiateFTUEVivuvevIvovaruvaManager(SceneObject parent) => Make<PBFTUEVivuvevIvovaruvaManager>(parent);
        public static PBRewardEarnedManager InstantiateFTUERewardEarnedManager() => Make<PBRewardEarnedManager>(null);

        /// <summary>What the lobby's tour does in its present step. None for who has no tour to take.</summary>
        public static FTUELobbyDictionary? GetFTUEUIData() => PBFTUEManager.FTUELobbyEnabled ? FTUELobbyDictionary.GetStep(PBFTUEManager.CurrentStepUI) : null;
    }

    static T Make<T>(SceneObject? parent) where T : TQBehaviour, new() => new SceneObject(typeof(T).Name, parent).Add<T>();
}
