/*
 * Tries colours on one SkinData and hands the result to the opener on exit. Show stores the piece
 * and its colour; OnPrefabLoaded builds the avatar, the item's picture and the colour list, and a
 * selected card runs through UpdateSkinColor to the avatar. m_SelectedColor follows the player,
 * m_ResetColor keeps the colour from the start, and m_IsConfirmed decides which of the two the
 * opener gets.
 */
using PawBrawl.App.Cards;
using PawBrawl.App.Flow;
using PawBrawl.App.Items;
using PawBrawl.App.Panels;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Lobby;
using PawBrawl.Online.Loadouts;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>Colours for one part of the avatar, tried on at once. Whoever opened it gets the one that the player settles on.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class ColorSelectionMenuState : WardrobeMenuState
{
    SkinData? m_SkinData;
    WardrobeAvatar? m_Avatar;
    Color? m_SelectedColor, m_ResetColor;
    bool m_IsConfirmed;

    public ColorSelectionMenuState() : base(EPBAppState.ColorSelectionMenu) { }

    /// <param name="piece">Becomes the screen's own.</param>
    /// <param name="onExitState">Given the colour that was there unless the player wants another one.</param>
    public static void Show(FSM fsm, SkinData piece, Action<Color?>? onExitState)
    {
        ColorSelectionMenuState? screen = null;
        // The colours are read when the screen closes, not now. Exit clears the piece but leaves
        // both colours, so they are still there for this.
        screen = OpenAbove<ColorSelectionMenuState>(fsm, EPBAppState.ColorSelectionMenu, () => onExitState?.Invoke(screen!.m_IsConfirmed ? screen.m_SelectedColor : screen.m_ResetColor));
        if (screen != null) (screen.m_SkinData, screen.m_SelectedColor, screen.m_ResetColor, screen.m_IsConfirmed) = (piece, piece.Color, piece.Color, false);
    }

    public void ResetSkinColor()
    {
        m_SelectedColor = m_ResetColor;
        UpdateSkinColor();
    }

    protected override void GoToPreviousState()
    {
        ResetSkinColor();
        CloseWithAnim();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        // Opened by itself, it colours what the player wears.
        m_SkinData ??= OwnHair();
        if (m_GuiPrefab!.Find("Model") is { } stage) m_Avatar = AddStateRenderer<WardrobeAvatar>(stage);
        if (m_SkinData == null) return;
        UpdateSkinColor();
        // False only for hair, which a hat could cover.
        m_Avatar?.ShowHat(m_SkinData.BodyPart != EAvatarSkinBodyPart.Hair);
        ShowItem(m_SkinData);
        // Comes last: without a palette the piece is still shown, in its present colour, and only
        // the choice is missing.
        if (SkinColors.GetColors(m_SkinData.BodyPart) is not { } colors) TQLog.Error("BodyPart Selection Error, no colors available");
        else if (m_GuiPrefab.Find("Content") is { } content) ShowColors(content, colors);
    }

    public override void Exit()
    {
        base.Exit();
        (m_SkinData, m_Avatar) = (null, null);
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains("ConfirmButton")) return false;
        // Before closing, because the exit callback goes by it.
        m_IsConfirmed = true;
        CloseWithAnim();
        return true;
    }

    SkinData? OwnHair()
    {
        if (FashionGameDataManager.Instance.GetAvatarSkin()?.SkinItems.GetValueOrDefault(EAvatarSkinBodyPart.Hair) is not { } hair) return null;
        m_SelectedColor = m_ResetColor = hair.Color;
        // A new SkinData, because UpdateSkinColor writes into it and the worn one must not change
        // by trying.
        return new(hair.BodyPart, hair.SkinItemID, hair.Color);
    }

    void ShowItem(SkinData piece)
    {
        if (m_GuiPrefab!.Find("ItemImage")?.Get<Image>() is { } image)
        {
            // A piece without an item falls back to the icon of its body part; with neither, the
            // picture stays as it is.
            if (piece.SkinItem is { } item) ItemModels.Show(item, image);
            else if (MainLobbyHelper.GetSkinBodyPartIcon(piece.BodyPart) is { } icon) image.Sprite = icon;
        }
        if (m_GuiPrefab.Find("ItemName")?.Get<Text>() is { } name) name.Value = piece.SkinItem?.ItemName?.GetLocalizedText() ?? Localization.GetLocalizedText($"BodyPart_{piece.BodyPart}");
    }

    void ShowColors(SceneObject root, IReadOnlyList<Color> colors)
    {
        var list = AddStateRenderer<ColorCardListRenderer>(root);
        list.OnCardSelectionChanged += (card, isSelected) =>
        {
            // Going from red to blue deselects one card and selects another; only the selection
            // may set the colour.
            if (!isSelected || card is not ColorCard) return;
            m_SelectedColor = card.Data;
            UpdateSkinColor();
        };
        list.Initialize([.. colors], m_SelectedColor is { } chosen ? [chosen] : [], mode: ESelectionMode.Unique);
        // Marks the colour from the start, not the tried one; with none at the start no card is
        // marked.
        foreach (var (color, card) in list.CardsToRenderer) card.SetWorn(color == m_ResetColor);
    }

    void UpdateSkinColor()
    {
        if (m_SkinData == null) return;
        m_SkinData.Color = m_SelectedColor;
        m_Avatar?.TryOn(m_SkinData);
    }
}
