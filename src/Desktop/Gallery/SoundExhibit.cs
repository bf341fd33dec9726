using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Sound;
using PawBrawl.Services.Audio;
using PawBrawl.Services.Packages;

namespace PawBrawl.Desktop.Gallery;

/// <summary>All buses with volume and mute, the music with its parameters, and a sound of each family.</summary>
public sealed class SoundExhibit : Exhibit
{
    static (string Label, Guid Music, string Parameter, object Value)[] Pieces =>
    [
        ("MENU", EFmodEvent.PawBrawl_Music_Menu, "MenuName", "Main"),
        ("SHOP", EFmodEvent.PawBrawl_Music_Menu, "MenuName", "Shop"),
        ("BEFORE", EFmodEvent.PawBrawl_Music_Gameplay, "MatchState", "pre-match"),
        ("FIGHT", EFmodEvent.PawBrawl_Music_Gameplay, "MatchState", "main"),
        ("CRUNCH", EFmodEvent.PawBrawl_Music_Gameplay, "MatchState", "crunch"),
        ("END", EFmodEvent.PawBrawl_Music_Gameplay, "MatchState", "MatchEnd"),
        ("HURT", EFmodEvent.PawBrawl_Music_Gameplay, "PlayerHealth", .05f),
        ("HEALED", EFmodEvent.PawBrawl_Music_Gameplay, "PlayerHealth", 1f),
    ];

    static (string Label, Guid Event)[] Sounds =>
    [
        ("ANNOUNCER", EFmodEvent.PawBrawl_Announcement_KO_KO_2), ("ULTIMATE", EFmodEvent.PawBrawl_Ultimate_CounterStrike_Blast),
        ("HIT", EFmodEvent.PawBrawl_Player_Hit_Hammer), ("JINGLE", EFmodEvent.Capture_BuddyCaptured1), ("SKILL", EFmodEvent.PawBrawl_Player_SummonBuddy),
        ("CRYSTAL", EFmodEvent.PawBrawl_Crystal_Destroyed), ("REWARD", EFmodEvent.Menu_Reward_Lumite), ("PICK-UP", EFmodEvent.PawBrawl_Pickup_HealCollect),
        ("CREATURE", EFmodEvent.PawBrawl_Buddy_Vuzizo_Attack), ("SWING", EFmodEvent.PawBrawl_Player_Weapon_HammerSwing), ("MENU", EFmodEvent.Menu_PopUp_Open),
        ("STEP", EFmodEvent.Voduz_FootSteps_VoduzRun),
    ];

    public override void Show(string name)
    {
        var desk = Build("Prototype/SoundDesk");
        AssetLoader.LoadAssetPackageAsync(EBundle.Static, _ =>
        {
            var player = FmodAudioPlayer.Instance;
            player.BankManager.LoadBundle(EBundle.Static);
            GallerySheets.Open();
            SoundVolumeRSD.Init();
            desk.Add<SoundDesk>();
            foreach (var (label, music, parameter, value) in Pieces)
                AddButton(desk.Find("Music")!, label, "lagoon", () => player.PlayMusic(music, parameterName: parameter, paramValue: value));
            AddButton(desk.Find("Music")!, "SILENCE", "coral", () => player.StopBus(player.BusMusic));
            foreach (var (label, sound) in Sounds) AddButton(desk.Find("Events")!, label, "leaf", () => player.PlaySound(sound));
        });
    }

    internal static SceneObject Build(string template)
    {
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        return World.Get<Assets>().Load<SceneObject>(template)!.Copy(canvas.Object, keepName: true);
    }

    internal static void AddButton(SceneObject parent, string label, string style, Action pressed)
    {
        var button = World.Get<Assets>().Load<SceneObject>("UI/Kit/Button")!.Copy(parent).Get<Button>()!;
        button.Object.Name = label;
        button.Object.Get<Image>()!.Style = style;
        button.Object.Find("Label")!.Get<Text>()!.Value = label;
        button.Clicked += pressed;
    }
}

/// <summary>Keeps the sliders and numbers of the buses up to date.</summary>
sealed class SoundDesk : Component
{
    readonly List<(SoundBus Bus, Text Count)> m_Counts = [];
    Text? m_Playing;

    protected override void OnStart()
    {
        m_Playing = Object.Find("Playing")!.Get<Text>();
        var card = World.Get<Assets>().Load<SceneObject>("Prototype/BusCard")!;
        foreach (var name in Enum.GetValues<ESoundBus>())
        {
            var bus = SoundEngine.Current.GetBus(name);
            var row = card.Copy(Object.Find("Buses"));
            row.Name = name.ToString();
            row.Find("Label")!.Get<Text>()!.Value = name.ToString();
            row.Find("Volume")!.Get<Slider>()!.Changed += value => bus.Volume = value;
            row.Find("Sounds")!.Get<Toggle>()!.Changed += isOn => bus.IsMuted = !isOn;
            m_Counts.Add((bus, row.Find("Count")!.Get<Text>()!));
        }
    }

    protected override void OnUpdate()
    {
        foreach (var (bus, count) in m_Counts)
        {
            var playing = bus.GetPlaying().Length;
            count.Value = playing == 0 ? "" : $"{playing} playing";
        }
        var music = SoundEngine.Current.GetBus(ESoundBus.Music).GetPlaying().Select(music => $"{music.Event} {music.Volume:p0}");
        m_Playing!.Value = string.Join(", ", SoundEngine.Current.IsSilent ? music.Append("no sound device") : music);
    }
}
