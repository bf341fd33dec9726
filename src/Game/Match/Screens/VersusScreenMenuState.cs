using System.Collections;
using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Online.Matchmaking;
using PawBrawl.UI.Effects;

namespace PawBrawl.Match.Screens;

/// <summary>Shows once before the fight who stands against whom.</summary>
[StateOf<PBPlayAppState>]
public sealed class VersusScreenMenuState() : PBPlayMenuState(EPBPlaySubState.VersusScreen)
{
    const float c_VersusScreenDelay = 3, c_SlideOffset = 500, c_SlideDuration = 0.25f, c_FirstSlideDelay = 0.1f, c_SlideDelay = 0.1f, c_ShineDuration = 0.6f;
    const int c_NbMaxSlot = 4;

    EArenaGameMode m_GameMode;

    protected override string Template => $"{m_GameMode}VersusScreen";

    public override void Enter()
    {
        CameraManager.SwapCamera(ECameraType.PawBrawl, cut: true);
        m_GameMode = ServerNetworker.GetGameMode();
        base.Enter();
        UnfinishedMatch.Begin();
        MatchVoice.Say(EFmodEvent.PawBrawl_Announcement_GamePhase_StageReady, ECall.Phase);
        Fade(toBlack: false, OnFadeOut);
        if (m_GuiPrefab == null) return;
        if (m_GameMode == EArenaGameMode.TeamVersus) InitializePlayerSlotsTeamVersusMode();
        else InitializePlayerSlotsFFAMode();
    }

    static EPawBrawlTeam LocalTeam => NetworkPlayerStatus.GetLocalNetworkPlayerStatus().Live()?.Team ?? EPawBrawlTeam.None;

    /// <summary>Own team left, the others right.</summary>
    void InitializePlayerSlotsTeamVersusMode()
    {
        var all = NetworkPlayerStatus.GetAllNetworkPlayerStatus();
        Fill("Left", [.. all.Where(static seat => seat.Team == LocalTeam).Reverse()]);
        Fill("Right", [.. all.Where(static seat => seat.Team != LocalTeam)]);

        void Fill(string side, NetworkPlayerStatus[] players)
        {
            Centre(side, players.Length);
            for (int i = 0; i < c_NbMaxSlot; i++)
            {
                var slot = SlotAt(side, i);
                if (i < players.Length) InitializePlayerSlot(slot, players[i]);
                else slot.Live()?.SetActive(false);
            }
        }
    }

    /// <summary>Oneself first, in exchange with whoever is, then by turns left and right.</summary>
    void InitializePlayerSlotsFFAMode()
    {
        var players = NetworkPlayerStatus.GetAllNetworkPlayerStatus().ToArray();
        if (Array.FindIndex(players, static seat => seat.HasInputAuthority) is > 0 and var own) (players[0], players[own]) = (players[own], players[0]);
        Centre("Left", (players.Length + 1) / 2);
        Centre("Right", players.Length / 2);
        for (int i = 0; i < 2 * c_NbMaxSlot; i++)
        {
            bool isLeft = i % 2 == 0;
            var slot = SlotAt(isLeft ? "Left" : "Right", i / 2);
            if (i >= players.Length) slot.Live()?.SetActive(false);
            else
            {
                InitializePlayerSlot(slot, players[i]);
                if (slot.Live()?.Get<Area>() is { } area) CoroutineManager.StartCoroutine(Slide(area, isLeft ? -c_SlideOffset : c_SlideOffset, c_FirstSlideDelay + i / 2 * c_SlideDelay));
            }
        }
    }

    /// <summary>A side that is not full stands in the middle of the screen, not at its top.</summary>
    void Centre(string side, int players)
    {
        var slots = Enumerable.Range(0, c_NbMaxSlot).Select(i => SlotAt(side, i).Live()?.Get<Area>()).OfType<Area>().ToArray();
        if (slots.Length < c_NbMaxSlot || players >= c_NbMaxSlot) return;
        var shift = (slots[^1].AnchoredPosition - slots[0].AnchoredPosition) / (c_NbMaxSlot - 1) * (c_NbMaxSlot - players) / 2;
        foreach (var slot in slots) slot.AnchoredPosition += shift;
    }

    SceneObject? SlotAt(string side, int index) => m_GuiPrefab!.Find($"{side}SlotTemplate{index + 1}");

    void InitializePlayerSlot(SceneObject? slot, NetworkPlayerStatus player)
    {
        if (slot != null) AddStateRenderer<VersusPlayerInformationRenderer>(slot).InitializeContent(player, LocalTeam);
    }

    static IEnumerator Slide(Area slot, float offset, float delay)
    {
        var place = slot.AnchoredPosition;
        for (float t = -delay; t < c_SlideDuration; t += World.Clock.RealDelta)
        {
            slot.AnchoredPosition = place + new Vector2(offset * (1 - Math.Clamp(t / c_SlideDuration, 0, 1)), 0);
            yield return null;
        }
        slot.AnchoredPosition = place;
    }

    void OnFadeOut()
    {
        Play("AfterFading", () => Play("ScalingLogo", () =>
        {
            m_GuiPrefab.Live()?.Find("Content")?.Get<UI_ShakeAnim>()?.Play();
            m_GuiPrefab.Live()?.Find("LogoIcon")?.Get<TQShinyEffect>()?.Play(c_ShineDuration);
        }));
        CoroutineManager.Delay(c_VersusScreenDelay, () => Match.ChangeState(EPBPlaySubState.PreparationState));

        void Play(string name, Action done) => UI.Motion.AnimActivator.PlayAnimations(m_GuiPrefab, name, onEndAnimation: done);
    }
}
