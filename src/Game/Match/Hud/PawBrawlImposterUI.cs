using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;
using PawBrawl.Online.Loadouts;

namespace PawBrawl.Match.Hud;

/// <summary>A picture of the controls for the settings, where nothing can be pressed. It shows what the player fights with.</summary>
public sealed class PawBrawlImposterUI : PawBrawlUI
{
    protected override bool IsPlayed => false;

    public void SetImposterUI()
    {
        var (weapon, ultimate) = VoduzNetworker.IsMainPlayerSet
            ? (FriendlyID.Get(VoduzNetworker.MainPlayer.Weapon), FriendlyID.Get(VoduzNetworker.MainPlayer.Ultimate))
            : (VoduzWeaponsDatabase.GetCurrentWeapon(), VoduzUltimatesDatabase.GetCurrentUltimate());
        if (weapon != null) VoduzAction.Live()?.SetIcon(EButtonInput.Main, EVoduzActionInput.Attack, MainLobbyHelper.GetWeaponImage(weapon));
        if (ultimate != null) VoduzUltimateAction.Live()?.SetUltimateIcon(MainLobbyHelper.GetUltimateImage(ultimate));
    }

    /// <summary>Its buttons look up their parts first.</summary>
    protected override void OnCreate()
    {
        base.OnCreate();
        CoroutineManager.DelayOneFrame(SetImposterUI, this);
    }
}
