using System.Numerics;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Saves;
using PawBrawl.Modes.ActionWorld.Exploration;

namespace PawBrawl.Modes.ActionWorld.Trainers;

/// <summary>Puts a land's trainers at the places below it. Each place has the name of a record.</summary>
public sealed class TrainersHandler : TQBehaviour
{
    const string c_TrainerPrefabPath = "Trainers/Trainer";

    /// <summary>One that only this program knows; none without a template for his land.</summary>
    public static Trainer? GenerateTrainer(TrainerData data, Vector3 position = default, Quaternion? rotation = null)
    {
        string land = data.Land.ToString()["ActionWorld".Length..];
        if (AssetLoader.LoadAsset<SceneObject>(EBundle.Characters, c_TrainerPrefabPath + land).Live()?.Copy(position, rotation ?? Quaternion.Identity).Get<Trainer>() is not { } trainer) return null;
        trainer.TrainerData = data;
        return trainer;
    }

    /// <summary>Who comes to a duel's end, or back from it, has fought it, however it went.</summary>
    public static void EndDuel()
    {
        foreach (var trainer in DataManager.GetTableArray<TrainerData>())
            if (trainer.IsInDuel) DataManager.SetData(trainer with { IsInDuel = false });
        ProgressionSave.ApplySave();
    }

    /// <summary>The land's manager has read the records by then.</summary>
    protected override void OnStart()
    {
        base.OnStart();
        FirstVisit.Begin();
        EndDuel();
        var records = DataManager.GetTrainersData(ActionWorldGameManager.Instance.Live()?.AWGameScene ?? default).ToDictionary(static trainer => trainer.ID);
        foreach (var place in Object.Descendants().Where(static place => place.ActiveInHierarchy).ToArray())
            if (records.TryGetValue(place.Name, out var data)) SpawnTrainer(data, place);
    }

    static void SpawnTrainer(TrainerData data, SceneObject place)
    {
        if (GenerateTrainer(data, place.Position, place.Rotation) is not { } trainer) return;
        trainer.Object.Name = "Trainer " + data.DisplayName;
        trainer.Object.SetParent(place);
    }
}
