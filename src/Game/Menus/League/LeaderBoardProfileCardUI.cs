/*
 * Draws one leaderboard row, with special colours for the top places and for the player himself.
 * OnCreate hides the row and ApplyAvatarPhoto shows it once a portrait is there.
 * UpdateProfileElements fills it from Data, and presses go out through OnProfileBtnClick and
 * OnToggleClick.
 */
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Session;
using PawBrawl.UI.Looks;

namespace PawBrawl.Menus.League;

/// <summary>A row of the leaderboard. It is seen from its first picture on.</summary>
public sealed class LeaderBoardProfileCardUI : ProfileCardUI
{
    /// <summary>Of the first three places, each from above to below.</summary>
    [Setting] ColorPreset[] m_Colors = [];

    /// <summary>Behind the player himself.</summary>
    [Setting] ColorPreset? m_PlayerColor;

    Button? m_ProfileBtn;
    Image? m_ArrowGradient, m_Background;
    Toggle? m_Toggle;

    [NotSetting] public Action? OnProfileBtnClick { get; set; }
    [NotSetting] public Action? OnToggleClick { get; set; }

    public override void UpdateProfileElements()
    {
        base.UpdateProfileElements();
        if (Data is not { } player) return;
        // Compared by id, since names need not be unique. The own row and incomplete profiles get
        // no profile button.
        bool isMe = player.PlayerId == ClientPlayFabManager.PlayFabId;
        SetActive(m_ProfileBtn, !isMe && !IsProfileIncomplete);
        // Places count from 1 and presets from 0: place 1 takes m_Colors[0]. With three presets,
        // place 4 finds none and the arrow keeps its colours, as it does for a missing place, a
        // place of 0 or a preset with fewer than two colours.
        if (m_ArrowGradient != null && player.RankPosition is > 0 and var place && m_Colors.ElementAtOrDefault(place - 1) is { Colors: [var upper, var lower, ..] }) (m_ArrowGradient.Color, m_ArrowGradient.LowerColor) = (upper, lower);
        if (isMe && m_Background != null && m_PlayerColor is { Colors: [var own, ..] }) m_Background.Color = own;
    }

    public override void ApplyAvatarPhoto(Sprite? photo)
    {
        base.ApplyAvatarPhoto(photo);
        // A null photo hides the row again, even if it was visible before.
        Object.SetActive(photo != null);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Switches off the whole row object, not only the portrait.
        Object.SetActive(false);
    }

    protected override void FindComponents()
    {
        base.FindComponents();
        (m_ProfileBtn, m_ArrowGradient, m_Background, m_Toggle) = (Object.Find("ProfileButton")?.Get<Button>(), Object.Find("ArrowBackground")?.Get<Image>(), Object.Find("Background")?.Get<Image>(), Get<Toggle>());
        m_Toggle.IsValid("LeaderBoardProfileCardUI.Toggle");
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button != m_ProfileBtn) return false;
        OnProfileBtnClick?.Invoke();
        // Opening the profile also selects the row, so the toggle is switched on along with it.
        if (m_Toggle != null) m_Toggle.IsOn = true;
        return true;
    }

    protected override bool OnUIToggle(Toggle toggle, bool onOff)
    {
        if (base.OnUIToggle(toggle, onOff)) return true;
        if (toggle != m_Toggle) return false;
        // Only switching on is passed on; switching off is still reported as handled.
        if (onOff) OnToggleClick?.Invoke();
        return true;
    }
}
