using Newtonsoft.Json.Linq;

namespace PawBrawl.Data.Loadouts;

/// <summary>How far the player is in the tutorial.</summary>
public sealed class PlayerProgression : PlayFabData
{
    const int c_StepBeforeLast = 3;

    public bool FirstBotGameDone { get; set; }

    /// <summary>Matches against bots that were played.</summary>
    public int CurrentFTUEBotGame { get; set; }
    public bool FTUELevelDone { get; set; }

    /// <summary>The next step in the lobby.</summary>
    public int CurrentFTUELobbyStep { get; set; }
    public bool AvatarCreated { get; set; }
    public bool FTUEVivuvevIvovaruvaDone { get; set; }

    /// <summary>A part that was unlocked and has not ended.</summary>
    public FTUEType FTUETypeNotEnded { get; set; } = FTUEType.None;

    /// <summary>Parts that were skipped and whose gifts have not come yet.</summary>
    public List<FTUEType> GiftsDue { get; set; } = [];
    public JToken? LastStateReference { get; set; }

    public override int CurrentDataVersion => 3;

    protected override void OnVersionChanged()
    {
        if (DataVersion < 1 && FirstBotGameDone)
        {
            CurrentFTUEBotGame = 1;
            TQLog.Warning("FirstBotGame was done fix it by setting CurrentFTUEBotGame to 1");
        }
        if (DataVersion < 2 && FTUETypeNotEnded == FTUEType.AvatarCreation) FTUETypeNotEnded = FTUEType.None;
        if (DataVersion < 3 && CurrentFTUELobbyStep == c_StepBeforeLast) CurrentFTUELobbyStep++;
    }
}
