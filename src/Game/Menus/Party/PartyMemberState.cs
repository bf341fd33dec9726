using PawBrawl.Engine.Interface;

namespace PawBrawl.Menus.Party;

/// <summary>What a member of the party is doing, in words for those who wait for him.</summary>
public sealed class PartyMemberState : TQBehaviour
{
    static readonly Color s_Ready = Color.Parse("95DF4F"), s_Away = Color.Parse("BFE0F2");

    public void Show(FusionPartyPlayerData member)
    {
        if (!FindComponent<Text>(out var words, "StateText")) return;
        // Who reads it is there, though his party may not know it yet.
        bool isReady = member is { IsInGame: false, IsInMatchmakingScreen: false } && (member.IsReady || member == FusionPartyManager.LocalPlayer);
        words.Value = Localization.GetLocalizedText(isReady ? "Party_State_Ready" : member.IsInGame ? "Party_State_InMatch" : member.IsInMatchmakingScreen ? "Party_State_Searching" : "Party_State_Away");
        words.Color = isReady ? s_Ready : s_Away;
    }
}
