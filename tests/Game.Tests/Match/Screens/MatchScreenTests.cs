/*
 * Plays a small match in an ArenaGame and checks what the local player is shown and told: circles,
 * plates, markers, ranks, messages, sounds and damage numbers. The constructor builds the same
 * cast for each test: the player, a partner on his team and one enemy, with the screen already
 * open. A test then changes something through an avatar, lets frames pass on m_Arena so that the
 * interface can follow, and finds scene objects by name to compare them. The helpers at the end
 * make a marker for an avatar and turn the score displays into one line of text. xUnit creates the
 * class anew for each test case, so nothing carries over in the fields.
 */
using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.App.Interactions;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Announcements;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Hud;
using PawBrawl.Match.Hud.Displays;
using PawBrawl.Match.Hud.Markers;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Sparring;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Layout;

namespace PawBrawl.Game.Tests.Match.Screens;

/// <summary>What the screen says of friends and foes, and of how the match stands.</summary>
public sealed class MatchScreenTests : IDisposable
{
    readonly ArenaGame m_Arena = new(headless: false);
    readonly VoduzNetworker m_Me, m_Mate, m_Foe;

    public MatchScreenTests()
    {
        new SceneObject("Scores").Add<GlobalScoreManager>();
        m_Arena.OpenScreen();
        PawBrawlUI.Instance!.SetupGameRuleUI();
        m_Me = m_Arena.AddPlayer(new(0, 0, -2));
        m_Foe = m_Arena.AddEnemy(new(3, 0, 0));
        m_Mate = m_Arena.Match.AddPartner(m_Me.Team, new(-3, 0, 0));
        m_Mate.Get<SparringPartner>()!.IsPeaceful = true;
        // ArenaStats is not there at once, and tests dereference it without a check, so the
        // constructor lets the game run until the plates exist.
        m_Arena.Until(() => m_Mate.ArenaStats != null && m_Foe.ArenaStats != null);
    }

    public void Dispose() => m_Arena.Dispose();

    [Fact]
    public void Friends_and_foes_have_their_own_circles_plates_and_markers()
    {
        // One row per avatar. Only the start of the circle's name is compared, so a suffix does no
        // harm, while Single fails on a missing circle as well as on a second one.
        foreach (var (avatar, circle, plate) in new[]
        {
            (m_Me, "PlayerUnitFloorCircle", EWorldToScreenType.PlayerStats),
            (m_Mate, "AllyUnitFloorCircle", EWorldToScreenType.VoduzAllyStats),
            (m_Foe, "EnemyUnitFloorCircle", EWorldToScreenType.VoduzEnemyStats),
        })
        {
            Assert.StartsWith(circle, avatar.Geometrie.Children.Single(static o => o.Name.Contains("FloorCircle")).Name);
            Assert.Equal(plate, avatar.ArenaStats!.WorldToScreenType);
        }
        // Compares channels instead of exact colours: a friend must be more blue than red and a
        // foe more red than blue, which leaves the shades free to change.
        Color mate = ColorOf(MarkerOf(m_Mate)), foe = ColorOf(MarkerOf(m_Foe));
        Assert.True(mate.B > mate.R && foe.R > foe.B, $"{mate} {foe}");
    }

    [Fact]
    public void Of_equals_only_the_one_who_led_first_is_the_first_and_the_scores_stand_on_their_sides()
    {
        // The order of the array matters: the player gets his 5 crystals before the foe gets the
        // same 5, and that alone puts him first. The sides then stand at 5 + 2 = 7 against 5.
        foreach (var (avatar, crystals) in new[] { (m_Me, 5), (m_Foe, 5), (m_Mate, 2) }) avatar.AddCrystal(crystals, harvested: false, ignoreStats: true);
        m_Arena.Frames(3);
        Assert.Equal("1:5:Friend 2:5:Foe 3:2:Friend | 1st/3 | 7:5 Ahead", Told());
        // The foe goes from 5 to 9, which beats the player's 5 and also the 7 of both friends
        // together, so the own place and the team score turn round in one step.
        m_Foe.AddCrystal(4, harvested: false, ignoreStats: true);
        m_Arena.Frames(3);
        Assert.Equal("1:9:Foe 2:5:Friend 3:2:Friend | 2nd/3 | 7:9 Behind", Told());
    }

    /// <summary>They had been changed since this program read them, or the player comes back to a running match.</summary>
    [Fact]
    public void Rules_that_come_after_the_avatar_are_shown_all_the_same()
    {
        // The displays already built are removed first, so that whatever stands here later can
        // only come from the rules set below. ToArray takes a copy because destroying a child
        // changes the list being walked.
        var place = PawBrawlGameUI.Instance!.Object.Find("AnchorTopCenter")!;
        foreach (var old in place.Children.ToArray()) old.DestroyNow();
        GameRules.SetCurrentGameRules(Array.Find(GameRules.GetGameRulesTable(), static rules => rules.Name == "TeamVS")!.GetGameRulesHash());
        m_Arena.Frames(3);
        // Single also fails if the display is built twice. The number is the goal of the TeamVS
        // rules from the game's data, written with a thousands separator.
        Assert.Equal("1,500", Read(Assert.Single(place.Children), "CrystalsGoalText"));
    }

    [Fact]
    public void What_is_said_to_the_own_side_nobody_else_reads()
    {
        // Both avatars send the same message with the same visibility, so the team is the only
        // thing that can make the difference between the two plates.
        foreach (var avatar in (VoduzNetworker[])[m_Mate, m_Foe]) avatar.Talk.RPC_DisplayCommunicationAbovePlayerHead("MessageHelp", EInGameCommunicationVisibility.Teammates, 2);
        m_Arena.Frames(3);
        Assert.Equal([true, false], new[] { m_Mate, m_Foe }.Select(static avatar => avatar.ArenaStats!.Object.Find("Message")!.Active));
    }

    [Fact]
    public void A_player_says_what_lies_on_his_wheel_and_not_without_a_pause()
    {
        // The wheel belongs to the seat and not to the avatar, so the local player needs a seat
        // with a loadout before he can say anything from it.
        var seat = NetworkPlayerStatus.SpawnPlayerStatus(m_Arena.Match.Runner, m_Arena.Match.Runner.LocalPlayer, seat => seat.Team = m_Me.Team)!;
        seat.SetPlayerStatus(new MatchLoadout { CommsWheelItems = ["EmoticonLaugh", "EmoticonCry"] });
        var said = new List<string>();
        // Counts only what appears above the head, so that the same message reported for another
        // place does not enter the list twice.
        m_Me.Talk.OnCommunication += (place, item, _) =>
        {
            if (place == EWordPlace.AboveHead) said.Add(item);
        };
        // Smile is not on the wheel and is dropped, Laugh is said, and Cry comes too soon after
        // it. Three seconds later Cry is accepted, so it stands in the list once; a missing pause
        // would show as a second Cry.
        foreach (string item in (string[])["EmoticonSmile", "EmoticonLaugh", "EmoticonCry"]) m_Me.RPC_CreateCommunication(item);
        m_Arena.Seconds(3);
        m_Me.RPC_CreateCommunication("EmoticonCry");
        m_Arena.Frames(2);
        Assert.Equal(["EmoticonLaugh", "EmoticonCry"], said);
    }

    [Fact]
    public void The_last_part_of_the_match_glows_on_the_edges_of_the_players_own_picture()
    {
        var edge = World.Assets.Load<SceneObject>("Common/RendererFeatures")!.Copy().Find("CrunchTimeVignette")!.Get<ScreenPass>()!;
        // The foe has to come first: his bonus must leave the pass off, and this could no longer
        // be seen once the player's own bonus has switched it on.
        foreach (var (avatar, glows) in new[] { (m_Foe, false), (m_Me, true) })
        {
            avatar.ReceiveCrunchTimeBonus();
            m_Arena.Frames(3);
            Assert.Equal(glows, edge.Enabled);
        }
    }

    [Theory]
    [InlineData(true, "PawBrawl_Player_Knockout", "PawBrawl_Announcement_KO_KO_1")]
    [InlineData(false, "PawBrawl_Player_OwnKnockout", "PawBrawl_Announcement_KO_KOEnemy_1")]
    public void A_knock_out_sounds_as_it_concerns_the_player(bool isMine, string sound, string voice)
    {
        // The packages have to be complete before the bank manager is asked for the banks of the
        // same bundle.
        var packages = SparringMatch.LoadPackages(EBundle.Static);
        m_Arena.Until(() => packages.IsCompleted);
        FmodAudioPlayer.Instance.BankManager.LoadBundleList(EBundle.Static);
        var events = new SceneObject("Events").Add<GameplayEventsManager>();
        // The test joins the kill announcer to the announcement itself; the blow below reaches the
        // voice through this handler.
        events.KillAnnouncer.OnKill += events.FireKillAnnouncement;
        var (killer, victim) = isMine ? (m_Me, m_Foe) : (m_Foe, m_Me);
        victim.ApplyDamage(500, killer, EDamageSource.World);
        m_Arena.Seconds(0.2);
        // Other sounds may be playing too, so only knock-out events are kept. Sorting makes the
        // result independent of which started first and puts "PawBrawl_Announcement" before
        // "PawBrawl_Player", hence voice before sound.
        Assert.Equal([voice, sound], FmodAudioPlayer.Instance.BusMaster!.Bus.GetPlaying().Select(static s => s.Event).Where(static s => s.Contains("Knockout") || s.Contains("_KO_")).Order());
    }

    [Theory]
    [InlineData("Small")]
    [InlineData("Medium")]
    [InlineData("Big")]
    public void Hits_of_one_moment_make_one_number_as_large_as_they_are_together(string size)
    {
        var settings = SettingsRSD.Instance!;
        // Takes the values at the limits: one below the medium threshold is still small, while the
        // thresholds themselves already count as medium and big.
        int damage = size switch { "Small" => settings.MediumDamageThreshold - 1, "Medium" => settings.MediumDamageThreshold, _ => settings.BigDamageThreshold };
        PawBrawlNetworkerHelper.SpawnPopupTextManager(m_Arena.Match.Runner);
        m_Foe.ApplyDamage(1, m_Me, EDamageSource.World);
        m_Arena.Frames(2);
        // The two hits add up to 1 + (damage - 1) = damage. For Medium and Big the second hit
        // alone stays just below the threshold, so the right size appears only if both are summed.
        m_Foe.ApplyDamage(damage - 1, m_Me, EDamageSource.World);
        m_Arena.Seconds(0.2);
        // Single proves that the second hit went into the number already shown. The size is read
        // from the start of the object's name.
        var number = Assert.Single(Finder.FindRoot(ERoot.Canvas)!.GetAll<PopupText>());
        Assert.StartsWith($"{damage} {size}", $"{Read(number.Object, "Text")} {number.Name}");
    }

    [Fact]
    public void Faces_of_teammates_in_the_same_direction_stand_side_by_side()
    {
        // Both partners stand 36 units away and only half a unit apart, so their directions are
        // almost equal and their faces would nearly coincide if nothing moved them apart.
        PlayerMarker[] markers = [.. ((float[])[0, 0.5f]).Select(z => MarkerOf(m_Arena.Match.AddPartner(m_Me.Team, new(36, 0, z))))];
        m_Arena.Seconds(1.5);
        // The range is in the canvas's local units: below 48 the faces would crowd each other,
        // above 56 they would no longer stand side by side.
        Assert.InRange(Vector3.Distance(markers[0].Object.LocalPosition, markers[1].Object.LocalPosition), 48, 56);
    }

    [Fact]
    public void A_teammates_face_stands_clear_of_the_players_own_plate()
    {
        var marker = MarkerOf(m_Arena.Match.AddPartner(m_Me.Team, new(0, 0, 36)));
        var ring = marker.Get<Area>()!.Parent!;
        // Walks the player through twelve places, from z = -1 to 4.5, towards the partner straight
        // ahead, because his plate moves over the picture with him and may meet the face at any of
        // them.
        for (float z = -1; z < 5; z += 0.5f)
        {
            m_Me.RPC_Teleport(new(0, 0, z));
            m_Arena.Seconds(0.5);
            // Both rectangles are measured on the marker's parent, as they can only be compared in
            // the same coordinates. The face is then shrunk by one unit, so that mere touching
            // does not count.
            Rect face = CanvasUtility.RectOn(ring, marker.Get<Area>()!), plate = CanvasUtility.RectOn(ring, m_Me.ArenaStats!.Get<Area>()!);
            Assert.False(face.Grow(-1).Overlaps(plate), $"{z}: {face} {plate}");
        }
    }

    [Fact]
    public void A_teammates_face_lets_see_who_stands_behind_it()
    {
        var marker = MarkerOf(m_Arena.Match.AddPartner(m_Me.Team, new(0, 0, 36)));
        m_Arena.Seconds(1);
        var face = marker.Object.Find("Face")!.Get<CanvasGroup>()!;
        Assert.Equal(1, face.Alpha);
        // The marker's position is taken as a point on the screen, and the ray runs from the
        // camera through it into the arena.
        var (eye, way) = CameraManager.Camera!.ScreenToRay(new(marker.Object.Position.X, marker.Object.Position.Y));
        // Puts the foe where the ray meets the ground at Y = 0. With the eye at height 10 and
        // way.Y = -0.5 the factor is -20, so the place is eye + 20 * way, with height 10 - 10 = 0.
        m_Foe.RPC_Teleport(eye - way * (eye.Y / way.Y));
        m_Arena.Seconds(1);
        Assert.InRange(face.Alpha, 0.3f, 0.4f);
    }

    static Color ColorOf(PlayerMarker marker) => marker.Object.Find("BorderAvatar")!.Get<Image>()!.Color;

    /// <summary>
    /// Gives the avatar a seat on its own team, lets frames pass so that the seat is known, then
    /// hangs a copy of the marker under the game's interface. The target is set before
    /// SetupPlayerMarker, with m_Me as the one who looks.
    /// </summary>
    PlayerMarker MarkerOf(VoduzNetworker avatar)
    {
        NetworkPlayerStatus.SpawnPlayerStatus(m_Arena.Match.Runner, new PlayerRef(avatar.GetPlayerRef()), seat => seat.Team = avatar.Team);
        m_Arena.Frames(3);
        var marker = PawBrawlRessourcesHelper.LoadMarker("PlayerMarker")!.Copy(PawBrawlGameUI.Instance!.Object).Get<PlayerMarker>()!;
        marker.SetupTargetMarker(avatar, m_Me);
        marker.SetupPlayerMarker();
        return marker;
    }

    /// <summary>The best players with place and crystals, the own place, and the scores of both sides.</summary>
    static string Told()
    {
        // Ranks and team scores sit under two different roots, so both are looked up. "Behind"
        // stands for everything but an active TeamLeading, a draw included.
        SceneObject top = World.Find("TopPlayersIndicatorUI")!, rules = PawBrawlGameUI.Instance!.Object.Find("AnchorTopCenter")!;
        var slots = top.GetAll<PlayerRankSlot>().Select(static s => $"{Read(s.Object, "RankText")}:{Read(s.Object, "OpponentCrystalCount")}:{(s.Object.Find("Ally")!.Active ? "Friend" : "Foe")}");
        return $"{string.Join(' ', slots)} | {Read(top, "PlayerRankText")}{Read(top, "PlayerRankSuffixText")}{Read(top, "PlayerCountText")}"
            + $" | {Read(rules, "AllyCrystalCountText")}:{Read(rules, "OpponentCrystalCountText")} {(rules.Find("TeamLeading")!.Active ? "Ahead" : "Behind")}";
    }

    /// <summary>
    /// A missing object or text ends in a null reference, so a renamed element fails the test
    /// instead of reading as empty.
    /// </summary>
    static string Read(SceneObject o, string text) => o.Find(text)!.Get<Text>()!.Value;
}
