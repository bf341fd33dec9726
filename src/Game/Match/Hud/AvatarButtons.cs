using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Match.Control;
using PawBrawl.Match.Hud.Buttons;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Hud;

/// <summary>Keeps the avatar's own buttons true: the weapon in hand, the wait after a blow, and whether he can fight at all.</summary>
sealed class AvatarButtons(VoduzAction buttons, UltimateChargeButton? ultimate) : TQObject
{
    VoduzNetworker? m_Avatar;

    public override void Initialize()
    {
        base.Initialize();
        buttons.AddActionEvent(EButtonInput.Main, EVoduzActionInput.Attack, static (_, _) => PlayerControls.Attack());
        PlayerControls.OnAttacked += ShowRest;
        VoduzNetworker.OnMainPlayerSpawn += Connect;
        if (VoduzNetworker.IsMainPlayerSet) Connect();
    }

    public override void Shutdown()
    {
        base.Shutdown();
        PlayerControls.OnAttacked -= ShowRest;
        VoduzNetworker.OnMainPlayerSpawn -= Connect;
        Disconnect();
    }

    void Connect()
    {
        Disconnect();
        m_Avatar = VoduzNetworker.MainPlayer;
        m_Avatar.OnWeaponChange += ShowWeapon;
        m_Avatar.OnVoduzActionChange += ShowAction;
        m_Avatar.OnUnderSkillControlChange += LockUnlockActions;
        m_Avatar.OnActionRollback += buttons.ResetMinCooldown;
        m_Avatar.OnWeaponEnabled += BlockWeapon;
        ShowWeapon();
        ShowAction();
        LockUnlockActions();
    }

    void Disconnect()
    {
        if (m_Avatar is not { } avatar) return;
        avatar.OnWeaponChange -= ShowWeapon;
        avatar.OnVoduzActionChange -= ShowAction;
        avatar.OnUnderSkillControlChange -= LockUnlockActions;
        avatar.OnActionRollback -= buttons.ResetMinCooldown;
        avatar.OnWeaponEnabled -= BlockWeapon;
        m_Avatar = null;
    }

    void ShowWeapon() => buttons.SetIcon(EButtonInput.Main, EVoduzActionInput.Attack, MainLobbyHelper.GetWeaponImage(FriendlyID.Get(m_Avatar!.Weapon)));
    void ShowAction() => buttons.SetActiveButton(EButtonInput.Main, m_Avatar!.VoduzAction);

    void LockUnlockActions()
    {
        buttons.SetInteractable(!m_Avatar!.IsUnderSkillControl);
        ultimate.Live()?.Block(m_Avatar.IsUnderSkillControl);
    }

    void BlockWeapon(bool isEnabled) => buttons.Block(EButtonInput.Main, !isEnabled);

    void ShowRest(float rest)
    {
        buttons.SetCooldown(EButtonInput.Main, EVoduzActionInput.Attack, rest);
        buttons.StartCooldown(EButtonInput.Main, EVoduzActionInput.Attack);
    }
}
