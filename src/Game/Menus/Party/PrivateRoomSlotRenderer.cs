/*
 * Draws one seat of a party room and remembers in m_Player who holds it. OnSetRoot finds the parts
 * and empties the seat; SetSlotFromPlayerData fills it through SetSlot at once, and a second time
 * when the portrait comes. OnUIButton turns a press into a change of side for the local player or,
 * after a question, into a kick of the seat's holder. ShowState can be called alone to refresh the
 * member's state.
 */
using PawBrawl.App.Boot;
using PawBrawl.App.Panels;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Photos;
using PawBrawl.Netplay;

namespace PawBrawl.Menus.Party;

/// <summary>One seat of a private room. Its player changes sides by a button; the leader can send all others away.</summary>
public sealed class PrivateRoomSlotRenderer : StateRenderer
{
    /// <summary>
    /// The fourth value, 76 / 255, is about 0.3, so the colour only tints what lies behind the
    /// seat.
    /// </summary>
    static readonly Color s_Team1Color = new(147 / 255f, 0, 0, 76 / 255f), s_Team2Color = new(0, 50 / 255f, 147 / 255f, 76 / 255f), s_NoTeamColor = new(0, 0, 0, 76 / 255f);

    SceneObject? m_RemovePlayerButtonRoot, m_SwapTeamButtonRoot, m_Spacer, m_CrownIcon, m_State, m_Frame;
    Image? m_AvatarImage, m_Background;
    Text? m_AvatarName;
    Button? m_RemovePlayerButton;

    /// <summary>Who sits there. Two friends may bear the same name.</summary>
    PlayerRef? m_Player;

    /// <summary>Of the second team.</summary>
    public bool DefaultTeamSlot { get; set; }

    public void ClearSlot()
    {
        // Without a holder, a portrait still on its way for the former player no longer matches in
        // SetSlotFromPlayerData and is not drawn here.
        m_Player = null;
        if (m_AvatarName != null) m_AvatarName.Value = "";
        if (m_Background != null) m_Background.Color = s_NoTeamColor;
        foreach (var part in new[] { m_CrownIcon, m_RemovePlayerButtonRoot, m_SwapTeamButtonRoot, m_State, m_Frame, m_AvatarImage.Live()?.Object }) part.Live()?.SetActive(false);
        m_Spacer.Live()?.SetActive(true);
    }

    /// <param name="thumbnail">None as long as it is not taken.</param>
    public void SetSlot(PlayerRef player, FusionPartyPlayerData member, Sprite? thumbnail)
    {
        // Apart from the crown, SetSlot only switches parts on. A seat that passes to another
        // player needs ClearSlot first, or the former one's button and portrait stay.
        m_Player = player;
        if (m_AvatarName != null) (m_AvatarName.Value, m_AvatarName.Role) = (member.ShownName, member == FusionPartyManager.LocalPlayer ? "me" : "");
        if (m_Background != null) m_Background.Color = member.Team ? s_Team2Color : s_Team1Color;
        var local = FusionPartyManager.LocalPlayer.Live();
        // The local player gets the swap button on his own seat, and the leader the remove button
        // on the others. For anyone else the spacer keeps its place.
        if (local == member) ShowButton(m_SwapTeamButtonRoot);
        else if (local != null && local == FusionPartyManager.Leader) ShowButton(m_RemovePlayerButtonRoot);
        m_CrownIcon.Live()?.SetActive(member == FusionPartyManager.Leader);
        // Without a thumbnail, frame and portrait are left as they are, so the first call does not
        // wait for the picture.
        if (thumbnail != null && m_AvatarImage != null)
        {
            m_Frame.Live()?.SetActive(true);
            m_AvatarImage.Object.SetActive(true);
            m_AvatarImage.Sprite = AvatarPortraits.Face(thumbnail);
        }
        ShowState();
    }

    public void ShowState()
    {
        // The member is looked up anew by his PlayerRef. If he is no longer among the current
        // members, the state stays as it was.
        if (m_State == null || m_Player is not { } player || !FusionPartyManager.CurrentMembers.TryGetValue(player, out var member)) return;
        m_State.SetActive(true);
        m_State.Get<PartyMemberState>()!.Show(member);
    }

    /// <summary>The seat is taken at once; the portrait follows when it is taken.</summary>
    public void SetSlotFromPlayerData(PlayerRef player, FusionPartyPlayerData member, Action<Sprite?> onThumbnail)
    {
        SetSlot(player, member, null);
        member.DownloadThumbnail(thumbnail =>
        {
            // While the picture loads, the seat may change hands, the member may leave the network
            // or the seat's root may go; then it is not drawn, but onThumbnail still gets it.
            if (m_Player == player && member.Live() is { InNetworkPipeline: true } && Root != null) SetSlot(player, member, thumbnail);
            onThumbnail(thumbnail);
        });
    }

    public override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("SwapTeamButton") && FusionPartyManager.LocalPlayer.Live() is { } local) local.SwitchPlayerTeam();
        else if (button == m_RemovePlayerButton && m_Player is { } player) AskToRemove(player);
        else return false;
        return true;
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        (m_RemovePlayerButtonRoot, m_SwapTeamButtonRoot, m_Spacer, m_CrownIcon) = (Root!.Find("RemovePlayerButtonRoot"), Root.Find("SwapTeamButtonRoot"), Root.Find("Spacer"), Root.Find("CrownIcon"));
        (m_RemovePlayerButton, m_State, m_Frame) = (Root.Find("RemovePlayerButton")?.Get<Button>(), Root.Find("State"), Root.Find("Frame"));
        (m_AvatarImage, m_Background, m_AvatarName) = (Root.Find("AvatarImage")?.Get<Image>(), Root.Find("Background")?.Get<Image>(), Root.Find("AvatarName")?.Get<Text>());
        ClearSlot();
    }

    /// <summary>
    /// The player is fixed when the question opens, whoever sits there later. The party manager is
    /// looked up only on yes, so nothing happens if the party has ended by then.
    /// </summary>
    static void AskToRemove(PlayerRef player) => Main.YesNoPopUp(Localization.GetLocalizedText("Party_RemovePlayer"), title: Localization.GetLocalizedText("Answer.Remove"), onValidate: () => FusionPartyManager.Instance.Live()?.KickPlayer(player), onCancel: static () => { },
        yes: Localization.GetLocalizedText("Answer.Remove"), no: Localization.GetLocalizedText("Answer.Keep"));

    void ShowButton(SceneObject? root)
    {
        if (root == null) return;
        m_Spacer.Live()?.SetActive(false);
        root.SetActive(true);
        RegisterUICallback(root, false);
    }
}
