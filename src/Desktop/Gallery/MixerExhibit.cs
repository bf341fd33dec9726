using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Engine.Interface;
using PawBrawl.Services.Audio;
using PawBrawl.Services.Audio.Clips;
using PawBrawl.Services.Packages;

namespace PawBrawl.Desktop.Gallery;

/// <summary>Sounds under keys, mixed by groups: each with its volume, whether it may play, and what its elements do.</summary>
public sealed class MixerExhibit : Exhibit
{
    enum ESound { Click, Step, Crystals, Loop }

    enum EMusic { Menu, Rest, Jingle }

    enum ECrystal { CrystalCollect, HealCollect }

    public override void Show(string name)
    {
        var desk = SoundExhibit.Build("Prototype/SoundDesk");
        desk.Find("MusicTitle")!.Get<Text>()!.Value = "Music manager";
        desk.Find("EventTitle")!.Get<Text>()!.Value = "Sound manager";
        AssetLoader.LoadAssetPackageAsync(EBundle.Static, _ =>
        {
            FmodAudioPlayer.Instance.BankManager.LoadBundle(EBundle.Static);
            var (sounds, music) = (SoundManager.Instance, MusicManager.Instance);
            foreach (var group in (ReadOnlySpan<EAudioGroup>)[EAudioGroup.Music, EAudioGroup.SFX, EAudioGroup.MenuFX]) sounds.AddGroup(group);
            sounds.AddClipPath(ESound.Click, "Menu/PopUp/Open");
            sounds.AddClipPath(ESound.Step, "Voduz/FootSteps/VoduzRun");
            sounds.AddClipPath(ESound.Crystals, "PawBrawl/Pickup/", typeof(ECrystal), containsCount: false);
            sounds.AddClipPath(ESound.Loop, "PawBrawl/Ultimate/TotemOfBlessing/HealingLoop");
            sounds.AddClipPath(EMusic.Menu, "PawBrawl/Music/Menu");
            sounds.AddClipPath(EMusic.Rest, "BackgroundMusic/RestStopMusic1");
            sounds.AddClipPath(EMusic.Jingle, "BackgroundMusic/BattleWinJingle1");
            AddMusic(desk.Find("Music")!, music);
            AddSounds(desk.Find("Events")!, sounds);
            desk.Add<MixerDesk>();
        });
    }

    static void AddMusic(SceneObject buttons, MusicManager music)
    {
        void Add(string label, string style, Action pressed) => SoundExhibit.AddButton(buttons, label, style, pressed);
        Add("MENU", "lagoon", () => Loop(() => music.PlayLoopMusic(EMusic.Menu)));
        Add("REST", "lagoon", () => Loop(() => music.PlayLoopMusic(EMusic.Rest, 1)));
        Add("JINGLE, MENU", "lagoon", () =>
        {
            music.LoopMusic = false;
            music.SwitchMusics([EMusic.Jingle, EMusic.Menu], [2, 1], 0, 1);
        });
        Add("LOWER", "leaf", () => music.SetLowVolume());
        Add("AS BEFORE", "leaf", music.ResetVolume);
        Add("MUTE", "leaf", () => music.Muted = !music.Muted);
        Add("STOP", "coral", () => music.Stop(eraseElementsToPlay: true));

        void Loop(Action play)
        {
            music.LoopMusic = true;
            play();
        }
    }

    static void AddSounds(SceneObject buttons, SoundManager sounds)
    {
        AudioElement? loop = null;
        void Add(string label, Action pressed) => SoundExhibit.AddButton(buttons, label, "leaf", pressed);
        AudioElement? Take(ESound sound, EAudioGroup group = EAudioGroup.SFX) => sounds.GetNewAudioElement(sound, group);
        Add("CLICK", () => sounds.Play(Take(ESound.Click, EAudioGroup.MenuFX)));
        Add("ONE OF TWO", () => sounds.Play(Take(ESound.Crystals)));
        Add("IN A SECOND", () => sounds.PlayWithDelay(Take(ESound.Click, EAudioGroup.MenuFX), 1));
        Add("ONCE A SECOND", () => sounds.Play(Take(ESound.Click, EAudioGroup.MenuFX), nameof(MixerExhibit), 1, null));
        Add("CIRCLING", () =>
        {
            var walker = new SceneObject("Walker");
            walker.Add<Circling>();
            var steps = Take(ESound.Step);
            if (steps == null) return;
            steps.Loop = true;
            sounds.Play(steps, null, 0, walker);
        });
        Add("LOOP", () =>
        {
            sounds.Stop(loop);
            loop = sounds.Play(ESound.Loop, EAudioGroup.SFX, 1, 0, loop: true, false, false);
        });
        Add("PAUSE", () => loop?.Pause());
        Add("GO ON", () => loop?.Play());
        Add("SOFTER", () => sounds.ChangeVolume(loop, .2f, 1));
        Add("FADE OUT", () => sounds.FadeOut(loop, 1));
        Add("STOP ALL", () => sounds.StopAllSounds(destroy: false));
    }

    /// <summary>Once around the listener, then gone.</summary>
    sealed class Circling : Component
    {
        const float c_Seconds = 6, c_Radius = 20;

        double m_Began;

        protected override void OnStart()
        {
            m_Began = World.Time;
            Object.Destroy(c_Seconds);
        }

        protected override void OnUpdate()
        {
            var (sin, cos) = MathF.SinCos((float)(World.Time - m_Began) / c_Seconds * MathF.Tau);
            Object.Position = new Vector3(sin, 0, cos) * c_Radius;
        }
    }
}

/// <summary>Drives both managers and shows their groups.</summary>
sealed class MixerDesk : Component
{
    readonly List<(AudioGroup Group, Text Count)> m_Counts = [];
    Text? m_Playing;

    protected override void OnStart()
    {
        m_Playing = Object.Find("Playing")!.Get<Text>();
        var card = World.Assets.Load<SceneObject>("Prototype/BusCard")!;
        foreach (var key in (ReadOnlySpan<EAudioGroup>)[EAudioGroup.Music, EAudioGroup.SFX, EAudioGroup.MenuFX])
        {
            var group = SoundManager.Instance.GetAudioGroup(key)!;
            var row = card.Copy(Object.Find("Buses"));
            row.Find("Label")!.Get<Text>()!.Value = key.ToString();
            var volume = row.Find("Volume")!.Get<Slider>()!;
            volume.Value = group.Volume;
            volume.Changed += value => group.Volume = value;
            row.Find("Sounds")!.Get<Toggle>()!.Changed += isOn =>
            {
                if (isOn) SoundManager.Instance.AllowGroup(group); else SoundManager.Instance.DontAllowGroup(group);
            };
            m_Counts.Add((group, row.Find("Count")!.Get<Text>()!));
        }
    }

    protected override void OnUpdate()
    {
        SoundManager.Instance.Update();
        MusicManager.Instance.Update();
        foreach (var (group, count) in m_Counts) count.Value = $"{group.PlayingRoot.Children.Count} of {group.GetElements().Count}";
        m_Playing!.Value = MusicManager.Instance.IsPlaying ? $"volume {MusicManager.Instance.Volume:0.0}" : "silent";
    }

    protected override void OnDestroyed()
    {
        MusicManager.Instance.Stop(0, eraseElementsToPlay: true);
        SoundManager.Instance.StopAllSounds(destroy: true, unload: true);
    }
}
