/*
 * Draws an attire as a card with its name and a picture for each skin in Data.SkinDatas, and lists
 * such cards. AttireCardListRenderer splits the data by IsDataCustom: an attire with pieces is
 * left to the ordinary AttireCard, one without gets an EmptyAttireCard from CreateCustomCard. The
 * templates found in OnSetRoot are hidden there and serve to be copied.
 */
using PawBrawl.App.Cards;
using PawBrawl.App.Items;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>A card for clothes that go together.</summary>
public abstract class BaseAttireCard : CardRenderer<Attire>;

/// <summary>Their name, and a picture of each piece.</summary>
public sealed class AttireCard : BaseAttireCard
{
    readonly List<SceneObject> m_Pieces = [];
    Text? m_Name;
    SceneObject? m_ItemTemplate;

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        (m_Name, m_ItemTemplate) = (Root!.Find("AttireName")?.Get<Text>(), Root.Find("ItemTemplate"));
        m_ItemTemplate.Live()?.SetActive(false);
    }

    protected override void OnDataChanged()
    {
        base.OnDataChanged();
        Root!.Name = Data.NameTextId;
        if (m_Name != null) m_Name.Value = Localization.GetLocalizedText(Data.NameTextId);
        if (m_ItemTemplate == null) return;
        // The pieces of the previous data go first, or they would stay beside the new ones: after
        // an attire of four, one of two destroys four and copies two.
        foreach (var piece in m_Pieces) piece.Destroy();
        m_Pieces.Clear();
        foreach (var item in Data.SkinDatas.Values)
        {
            var piece = m_ItemTemplate.Copy(m_ItemTemplate.Parent);
            piece.SetActive(true);
            // Without a skin item or an image the piece is still added and keeps the template's
            // picture.
            if (item.SkinItem is { } worn && piece.Get<Image>() is { } image) ItemModels.Show(worn, image);
            m_Pieces.Add(piece);
        }
    }
}

/// <summary>For an attire without any piece.</summary>
public sealed class EmptyAttireCard : BaseAttireCard;

public sealed class AttireCardListRenderer : CardListRenderer<Attire, BaseAttireCard, AttireCard>
{
    SceneObject? m_EmptyCardTemplate;

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        m_EmptyCardTemplate = Root!.Find("EmptyCardTemplate");
        m_EmptyCardTemplate.Live()?.SetActive(false);
    }

    protected override bool IsDataCustom(Attire data) => data.SkinDatas.Count == 0;

    protected override BaseAttireCard? CreateCustomCard(Attire data)
    {
        if (m_EmptyCardTemplate == null) return null;
        var card = AddStateRenderer<EmptyAttireCard>(m_EmptyCardTemplate.Copy(m_EmptyCardTemplate.Parent));
        card.Data = data;
        return card;
    }
}
