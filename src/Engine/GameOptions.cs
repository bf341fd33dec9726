namespace PawBrawl.Engine;

/// <summary>What a program is told at its start.</summary>
public sealed record GameOptions
{
    /// <summary>Saves and settings.</summary>
    public string DataFolder { get; init; } = "";

    /// <summary>The folder that holds one folder per asset package.</summary>
    public string ContentFolder { get; init; } = "";

    /// <summary>No window, no drawing, no sound device.</summary>
    public bool Headless { get; init; }

    /// <summary>This program runs matches for others.</summary>
    public bool IsServer { get; init; }

    /// <summary>Whether the player's doings may be written down; none for what he said last.</summary>
    public bool? Reports { get; init; }

    /// <summary>A build that no player gets.</summary>
    public bool Development { get; init; }

    /// <summary>Reads changed content files again while running. To look for them costs a tenth of a core.</summary>
    public bool ReadsChanges { get; init; }

    /// <summary>A folder for a <see cref="Programs.FrameRecord"/>; none when empty.</summary>
    public string FrameRecords { get; init; } = "";

    /// <summary>A folder for <see cref="Programs.CompiledMethods"/>; none when empty.</summary>
    public string CompiledMethods { get; init; } = "";

    /// <summary>A developer plays, who may cheat; never in production, whatever this says.</summary>
    public bool Cheats { get; init; }

    /// <summary>The link by which the program was started; empty without one.</summary>
    public string Link { get; init; } = "";

    /// <summary>The English name of the language to speak this time; empty for the player's own.</summary>
    public string Language { get; init; } = "";
}
