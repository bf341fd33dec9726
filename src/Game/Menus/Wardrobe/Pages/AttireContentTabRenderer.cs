using PawBrawl.App.Cards;
using PawBrawl.App.Panels;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Data.Skins;
using PawBrawl.Online.Loadouts;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>The attires of which the player has every piece. The chosen one is put on at once; what it does not cover stays.</summary>
public sealed class AttireContentTabRenderer : TabsContentRenderer
{
    Attire? m_SelectedAttire;

    /// <summary>Also told of the one that is worn when the page opens.</summary>
    public event Action<Attire>? AttireCardSelectionChanged;

    public void Init()
    {
        List<Attire> attires = [.. VoduzAttireRSD.AttireList.Select(static row => new Attire(row)).Where(static attire => attire.SkinDatas.Values.All(static piece => AvatarSkinConfigData.ValidSkinData(piece, checkInventory: true)))];
        if (attires.Find(IsWorn) is { } worn) Select(worn);
        var cards = AddStateRenderer<AttireCardListRenderer>(Root);
        cards.OnCardSelectionChanged += (card, isSelected) =>
        {
            if (!isSelected || card.Data == null || FashionGameDataManager.Instance.GetAvatarSkin() is not { } skin) return;
            // An outfit does not dye anybody's hair.
            foreach (var (part, piece) in card.Data.SkinDatas)
                if (skin.SkinItems.GetValueOrDefault(part)?.Color is { } color) piece.Color = color;
            skin.SetSkinItems(card.Data.SkinDatas);
            Select(card.Data);
        };
        cards.Initialize(attires, m_SelectedAttire != null ? [m_SelectedAttire] : [], mode: ESelectionMode.Unique);
    }

    static bool IsWorn(Attire attire) => attire.SkinDatas.Count > 0 && FashionGameDataManager.Instance.GetAvatarSkin() is { } skin
        && attire.SkinDatas.Values.All(piece => skin.SkinItems.GetValueOrDefault(piece.BodyPart)?.SkinItemID == piece.SkinItemID);

    void Select(Attire attire)
    {
        m_SelectedAttire = attire;
        AttireCardSelectionChanged?.Invoke(attire);
    }
}
