/*
 * Holds one step of the road: its position, its item and how they are shown. SetData reads the
 * item and its picture and calls RefreshTile, which fills the images but does not uncover them.
 * ShowRewards, HideRewards and PlayClaimedRewards choose through Show between the waiting gift,
 * the taken one and neither. A middle tile swaps the large image for another and counts as empty.
 */
using System.Globalization;
using System.Numerics;
using MetaGames.Tools;
using MetaGames.VivuvevIvovaruva;
using MetaGames.VivuvevIvovaruva.ServerEntity;
using PawBrawl.App.MetaGames;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Motion;

namespace PawBrawl.Modes.Overworld.Adventure;

/// <summary>A step of the road. What lies on it waits in a bubble, and jumps out when the figure lands there.</summary>
public sealed class VivuvevIvovaruvaTile : TQBehaviour
{
    const string c_Unknown = "UnknownItem", c_Land = "Land", c_Taken = "Taken";

    static readonly Color s_WalkedMiddle = new(1, 0.92156863f, 0.015686275f);

    [Setting] Sprite? m_ActiveNodeSprite;
    [Setting] Sprite? m_ItemImg;

    VivuvevIvovaruvaTileItemDetails? m_Data;
    ETileItems m_Item = ETileItems.None;
    int m_ItemQty;
    Area? m_RectTransform;
    Image m_TileImage = null!, m_MiddleTileImage = null!, m_MainDisplayItemImg = null!, m_ItemDescriptionImg = null!;
    Area m_SpeechBubbleRoot = null!;
    SceneObject m_ItemDescriptionContainer = null!;
    Text m_ItemDescriptionText = null!, m_TileNumber = null!;
    bool m_IsRandomItem, m_IsTriggeredRewardPopOut;

    /// <summary>The step within its cycle.</summary>
    public int TilePosition { get; private set; }

    /// <summary>Smaller, and without a gift.</summary>
    public bool IsMiddleTile { get; private set; }

    public bool HasItem => !IsMiddleTile && m_Item != ETileItems.None;

    public void SetData(VivuvevIvovaruvaTileItemDetails? details)
    {
        // Without details the error is logged and the tile keeps what it had.
        if (details is not { } data)
        {
            TQLog.Error("Buddies Adventure Tile is null.", this);
            return;
        }
        m_Data = data;
        // Upper and lower case do not matter. A name the enum does not have becomes None, and the
        // tile shows no gift.
        m_Item = Enum.TryParse(data.Item, ignoreCase: true, out ETileItems item) ? item : ETileItems.None;
        // For None and Random nothing is loaded and the present picture stays. For the others the
        // inventory's picture is tried first, and the item sprite is the fallback.
        if (m_Item is not (ETileItems.None or ETileItems.Random)) m_ItemImg = MGCommonRessourcesHelper.GetInventoryItemSprite(m_Item.ToString()) ?? MGCommonRessourcesHelper.LoadItemSprite(m_Item.ToString());
        (m_ItemQty, TilePosition) = (data.ItemQty, data.TilePosition);
        RefreshTile();
    }

    public void RefreshTile()
    {
        if (m_TileImage == null || m_SpeechBubbleRoot == null) return;
        if (m_Item == ETileItems.None)
        {
            HideRewards();
            return;
        }
        // A random item waits behind the unknown picture, while the display for the taken gift
        // gets m_ItemImg. SetIsRandomItem only sets the flag, so it has to come before SetData or
        // RefreshTile to be seen.
        if (m_MainDisplayItemImg != null) m_MainDisplayItemImg.Sprite = m_IsRandomItem ? MGCommonRessourcesHelper.LoadItemSprite(c_Unknown) : m_ItemImg;
        if (m_ItemDescriptionImg != null) m_ItemDescriptionImg.Sprite = m_ItemImg;
        if (m_ItemDescriptionText != null) m_ItemDescriptionText.Value = "+" + m_ItemQty.ToString(CultureInfo.InvariantCulture);
    }

    public void ShowRewards() => Show(waiting: true, taken: false);
    public void HideRewards() => Show(waiting: false, taken: false);

    /// <summary>The gift jumps out. Others hear of it once.</summary>
    public void PlayClaimedRewards()
    {
        if (!HasItem) return;
        // The container is switched on for its animation and off when that ends. Listeners are
        // told at once, not after the animation.
        Show(waiting: false, taken: true);
        AnimActivator.PlayAnimations(m_ItemDescriptionContainer.Live(), c_Taken, onEndAnimation: () => m_ItemDescriptionContainer.Live()?.SetActive(false));
        ClosePopupReward();
    }

    public void ClosePopupReward()
    {
        // The flag is never lowered, so a tile raises the event at most once, whether the call
        // comes from outside or from PlayClaimedRewards.
        if (m_IsTriggeredRewardPopOut) return;
        m_IsTriggeredRewardPopOut = true;
        VivuvevIvovaruvaEventHandlers.TriggerBuddyAdventureCloseRewardPopUp();
    }

    /// <summary>The figure was here.</summary>
    public void HighlightTile()
    {
        // A large tile changes its sprite, a middle one only its colour.
        if (!IsMiddleTile && m_TileImage != null) m_TileImage.Sprite = m_ActiveNodeSprite;
        else if (IsMiddleTile && m_MiddleTileImage != null) m_MiddleTileImage.Color = s_WalkedMiddle;
    }

    /// <summary>It gives way under whoever lands.</summary>
    public void PlayLanding() => AnimActivator.PlayAnimations(Object, c_Land);

    public void SetIsMiddleTile()
    {
        // Nothing sets this back, so HasItem stays false from here on, whatever item SetData
        // brings.
        IsMiddleTile = true;
        m_MiddleTileImage.Live()?.Object.SetActive(true);
        m_TileImage.Live()?.Object.SetActive(false);
        HideRewards();
    }

    public void SetTileNumberLabel(int number)
    {
        if (m_TileNumber != null) m_TileNumber.Value = number.ToString(CultureInfo.InvariantCulture);
    }

    public void SetIsRandomItem(bool isRandom) => m_IsRandomItem = isRandom;

    public void SetPosition(Vector2 position)
    {
        if (m_RectTransform != null) m_RectTransform.AnchoredPosition = position;
    }

    /// <summary>
    /// Zero is also the answer for a tile without an area, so it does not prove that the tile lies
    /// at the origin.
    /// </summary>
    public Vector2 GetPosition() => m_RectTransform.Live()?.AnchoredPosition ?? Vector2.Zero;

    protected override void OnCreate()
    {
        base.OnCreate();
        m_RectTransform = Get<Area>();
        FindComponent(out m_TileImage, "TileImage");
        // Tiles begin as large ones; SetIsMiddleTile switches this image on.
        if (FindComponent(out m_MiddleTileImage, "MidStepImage")) m_MiddleTileImage.Object.SetActive(false);
        FindComponent(out m_SpeechBubbleRoot, "VivuvevIvovaruvaSpeechBubble");
        FindComponent(out m_MainDisplayItemImg, "ItemImage");
        FindGameObject(out m_ItemDescriptionContainer, "ItemImageWithDescrContainer");
        if (FindComponent(out m_ItemDescriptionImg, "ItemImageWithDescr")) m_ItemDescriptionImg.Sprite = m_ItemImg;
        if (FindComponent(out m_ItemDescriptionText, "Qty")) m_ItemDescriptionText.Value = "0";
        FindComponent(out m_TileNumber, "TileNumber");
    }

    void Show(bool waiting, bool taken)
    {
        m_MainDisplayItemImg.Live()?.Object.SetActive(waiting);
        m_ItemDescriptionContainer.Live()?.SetActive(taken);
    }
}
