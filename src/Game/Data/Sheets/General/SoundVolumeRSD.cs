using PawBrawl.Data.Items;
using PawBrawl.Engine.Sound;

namespace PawBrawl.Data.Sheets.General;

/// <summary>Sounds that are played louder or softer than they are made.</summary>
public sealed class SoundVolumeRSD : BaseRSD, ISheet
{
    static SheetTable<string, SoundVolumeRSD>? s_SoundNameToVolume;

    static string ISheet.Sheet => "SoundVolume";

    [Key, SoundName] public string Name { get; set; } = "";
    [Within(0, 4)] public float Volume { get; set; }

    static SheetTable<string, SoundVolumeRSD> Table => s_SoundNameToVolume ??= new(static row => row.Name, static name => $"SoundVolumeRSD error, the sound {name} is there twice");

    /// <summary>From now on the sheet is heard: each sound asks for its row when it starts.</summary>
    public static void Init()
    {
        Table.Init();
        SoundEngine.Current.VolumeOf = GetVolumeCoef;
    }

    /// <summary>1 for sounds without a row.</summary>
    public static float GetVolumeCoef(string? soundName) => Table.Get(soundName)?.Volume ?? 1;
}
