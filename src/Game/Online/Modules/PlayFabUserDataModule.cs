using PawBrawl.Backend.Hosted;
using PawBrawl.Online.Session;

namespace PawBrawl.Online.Modules;

public sealed class PlayFabUserDataModule : PlayFabModule<PlayFabUserData, UserData>
{
    static readonly TimeSpan s_LongestWait = TimeSpan.FromSeconds(3);

    int m_SavesBefore;

    public override string Name => "User Data";

    /// <summary>Only what was loaded: nothing else may take its place.</summary>
    public void SaveUserData(Action? onSuccess = null, Action? onFailure = null)
    {
        if (IsDataReady) Data!.Save(onSuccess, onFailure);
        else onFailure?.Invoke();
    }

    /// <summary>Keeps what the player has chosen but not saved yet when his session ends.</summary>
    public override void Clear()
    {
        Data?.KeepChanges();
        base.Clear();
    }

    /// <summary>Waits until the last save has arrived. When a save hangs, its changes are put in from this device instead.</summary>
    protected override async Task<UserData> Request()
    {
        await Task.WhenAny(PlayFabUserData.WhenSaved, Task.Delay(s_LongestWait));
        m_SavesBefore = PlayFabUserData.Saves;
        return await new GetUserData().Ask();
    }

    protected override PlayFabUserData Build(UserData answer, PlayFabUserData? held)
    {
        if (held is { IsOwn: true } && m_SavesBefore != PlayFabUserData.Saves) return held;
        var data = PlayFabUserData.Of(ClientPlayFabManager.PlayFabId, answer);
        data.FashionLoadout?.AvatarSkin?.CheckSkinValidity(notifyEvent: true, checkInventory: true);
        data.BuddiesTeam?.CheckSkinValidity(checkInventory: true);
        return data;
    }
}
