using PawBrawl.Data.Collection;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Modes.CardBattle.Menus;

/// <summary>A buddy with its name and its age in stars, and whatever else its template has: strength, worth, whether it rests.</summary>
public sealed class BuddyCardRenderer : BaseBuddyCardRenderer
{
    const float c_Tired = 0.25f;

    Image m_Avatar = null!;
    Text m_Name = null!;
    Slider? m_StaminaBar;
    BuddyStarsRenderer? m_StarsRdr;

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        FindComponent(out m_Avatar, "BuddyAvatar");
        FindComponent(out m_Name, "BuddyName");
        m_StaminaBar = Root!.Find("BuddyStaminaBar")?.Get<Slider>();
        if (Root!.Find("BuddyStars") is { } stars) m_StarsRdr = AddStateRenderer<BuddyStarsRenderer>(stars);
    }

    protected override void OnDataChanged()
    {
        if (m_StarsRdr != null) m_StarsRdr.ActiveStars = Data.Age;
        BuddyPortrait.Show(m_Avatar, Data.Species);
        if (m_Name != null) m_Name.Value = Localization.NameOf(Data.DisplayName);
        if (Root!.Find("WorthText")?.Get<Text>() is { } worth) worth.Value = $"+{BuddyMarket.Worth(Data)}";
        Root.Find("LastOne")?.SetActive(DataManager.MyPlayerBuddies.Count(other => other.Species == Data.Species) == 1);
        Root.Find("InTeam")?.SetActive(DataManager.GetTableArray<TeamBuddyLinkData>().Any(link => link.BuddyID == Data.ID));
        if (Root.Find("Resting") is { } resting && CardToggle != null)
        {
            // It is chosen here to come along, which it cannot.
            bool rests = Data.RestStopID != null;
            resting.SetActive(rests);
            CardToggle.IsPassive = rests;
            Root.Find("Picture")?.Get<Image>()?.Style = rests ? "picture-night" : "picture-ice";
            if (m_Avatar != null) m_Avatar.Object.GetOrAdd<CanvasGroup>().Grey = rests ? 1 : 0;
        }
        if (m_StaminaBar == null) return;
        m_StaminaBar.Value = Data.StaminaMax > 0 ? (float)Data.Stamina / Data.StaminaMax : 0;
        if (m_StaminaBar.Object.Find("Fill")?.Get<Image>() is { } fill) fill.Style = m_StaminaBar.Value < c_Tired ? "bar-coral" : "bar-leaf";
    }
}
