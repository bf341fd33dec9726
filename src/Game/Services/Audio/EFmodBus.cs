/*
 * Ties the Guid of each mixing bus to its place in ESoundBus, so that Find can turn an id into the
 * engine's bus. Static fields are initialised from top to bottom, so Values has to stay below the
 * ids it lists.
 */
using PawBrawl.Engine.Sound;

namespace PawBrawl.Services.Audio;

/// <summary>Identifiers of the mixing buses.</summary>
public static class EFmodBus
{
    public static readonly Guid Master = new("956e936e-b3c7-48b9-9c2a-018746040406");
    public static readonly Guid Effects = new("fd0c2cc4-86b8-4299-9497-fde16dfb47c9");
    public static readonly Guid Effects_Ambiant = new("a77ba4ec-f289-479b-b94f-30395ec33f81");
    public static readonly Guid Effects_Player = new("de443d4a-db62-4cf3-9811-dadf303e3861");
    public static readonly Guid Effects_SFX = new("2326d9fc-7ad1-4401-9e95-87ea4684f155");
    public static readonly Guid Effects_UI = new("9606e362-4f14-48f1-a947-b3937ac81b21");
    public static readonly Guid Music = new("df557ded-5a93-43c0-8a45-1ecd5213b248");
    public static readonly Guid Reverb = new("23ff814a-6adb-4290-974d-e273c65a05cf");

    /// <summary>All, in the order of <see cref="ESoundBus"/>.</summary>
    public static readonly Guid[] Values = [Master, Effects, Effects_Ambiant, Effects_Player, Effects_SFX, Effects_UI, Music, Reverb];

    /// <summary>
    /// The position is the enum value: Effects_SFX is at 4 and becomes (ESoundBus)4. The id must be
    /// in Values, as IndexOf otherwise gives -1.
    /// </summary>
    public static SoundBus Find(Guid id) => SoundEngine.Current.GetBus((ESoundBus)Array.IndexOf(Values, id));
}
