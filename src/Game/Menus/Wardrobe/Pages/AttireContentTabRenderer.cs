using PawBrawl.App.Panels;
using PawBrawl.Data.Items;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Online.Loadouts;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>Whole attires to choose from. The chosen one is put on at once; what it does not cover stays.</summary>
public sealed class AttireContentTabRenderer : TabsContentRenderer
{
    Attire? m_SelectedAttire;

    /// <summary>Also told of the first one, which nobody has put on yet.</summary>
    public event Action<Attire>? AttireCardSelectionChanged;

    public void Init()
    {
        List<Attire> attires = [.. VoduzAttireRSD.AttireList.Select(static row => new Attire(row))];
        if (attires.Count > 0) Select(attires[0]);
        var cards = AddStateRenderer<AttireCardListRenderer>(Root);
        cards.OnCardSelectionChanged += (card, isSelected) =>
        {
            if (!isSelected || card.Data == null || FashionGameDataManager.Instance.GetAvatarSkin() is not { } skin) return;
            skin.SetSkinItems(card.Data.SkinDatas);
            Select(card.Data);
        };
        cards.Initialize(attires, m_SelectedAttire != null ? [m_SelectedAttire] : [], mode: ESelectionMode.Unique);
    }

    void Select(Attire attire)
    {
        m_SelectedAttire = attire;
        AttireCardSelectionChanged?.Invoke(attire);
    }
}
