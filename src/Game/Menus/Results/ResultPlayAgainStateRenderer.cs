using PawBrawl.App.Panels;
using PawBrawl.App.Timing;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Photos;
using PawBrawl.Match.Scoring;
using PawBrawl.Menus.Party;
using PawBrawl.Online.Parties;

namespace PawBrawl.Menus.Results;

/// <summary>A face for each member of the party, and beside it whether he plays again.</summary>
public sealed class ResultPlayAgainStateRenderer : StateRenderer
{
    const int c_Places = 6;
    const string c_Place = "PlayerPlayAgainInfo_0{0}";

    static readonly Color s_Here = Color.Parse("00FF00"), s_Refused = Color.Parse("FF0000");

    readonly List<SceneObject> m_Places = [];

    /// <summary>Whose portrait each place shows.</summary>
    readonly string?[] m_Faces = new string?[c_Places];
    TimeLimiter m_TimeLimiter = null!;

    /// <summary>Members may come late, so their places are looked after as well.</summary>
    public void UpdateChecksStates()
    {
        var members = FusionPartyManager.OrderedMembers;
        for (int i = 0; i < m_Places.Count; i++)
        {
            m_Places[i].SetActive(i < members.Count);
            if (i < members.Count && members[i].Value is { InNetworkPipeline: true } member) Show(i, member);
        }
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        for (int i = 0; i < c_Places; i++)
            if (Root!.Find(string.Format(c_Place, i)) is { } place) m_Places.Add(place);
        m_TimeLimiter = new(UpdateChecksStates, 1);
        UpdateChecksStates();
    }

    protected override void FrontUpdate()
    {
        base.FrontUpdate();
        m_TimeLimiter.TryAction();
    }

    void Show(int number, FusionPartyPlayerData member)
    {
        var place = m_Places[number];
        if (place.Find("Icon")?.Get<Image>() is { } icon) icon.Color = s_Here;
        if (m_Faces[number] != member.ShownName && place.Find("Portrait") is { } face)
        {
            var portrait = PortraitOf(member);
            m_Faces[number] = portrait != null ? member.ShownName : null;
            face.Get<Image>()!.Sprite = AvatarPortraits.Face(portrait);
            face.SetActive(portrait != null);
        }
        place.Find("Check")?.SetActive(member.PlayAgain == EPlayAgainState.Accepted);
        if (place.Find("Cross") is not { } cross) return;
        cross.SetActive(member.PlayAgain == EPlayAgainState.Refused);
        if (cross.Get<Image>() is { } mark) mark.Color = s_Refused;
    }

    /// <summary>He has just been in the same match.</summary>
    static Sprite? PortraitOf(FusionPartyPlayerData member) => PBPlayDataManager.Instance.PlayerStatusDatas.FirstOrDefault(player => !player.IsBot && player.PlayerName == member.ShownName)?.AvatarThumbnail;
}
