/*
 * Holds one row per kind of communication, looked up by the enum value itself, and decides from a
 * row's visibility and the sender's team whether the player at this screen sees it.
 */
namespace PawBrawl.Data.Sheets.Match;

/// <summary>How each kind of communication behaves in a match.</summary>
public sealed class InGameCommunicationRSD : BaseRSD, ISheet
{
    static SheetTable<EInGameCommunicationType, InGameCommunicationRSD>? s_Table;

    static string ISheet.Sheet => "InGameCommunication";

    [Key, AllOf(typeof(EInGameCommunicationType))] public EInGameCommunicationType CommunicationType { get; set; }

    /// <summary>Seconds that it shows, and before the sender may say more.</summary>
    [Within(0, 60)] public float EffectDuration { get; set; }
    [Within(0, 60)] public float CoolDownDuration { get; set; }
    /// <summary>
    /// A value for IsVisible: All passes for either team, Teammates only if the sender is on the
    /// player's team, Nobody for no one.
    /// </summary>
    public EInGameCommunicationVisibility OnScreenVisibility { get; set; }
    public EInGameCommunicationOnScreenDisplay OnScreenDisplay { get; set; }
    /// <summary>
    /// Set apart from OnScreenVisibility, so one row can differ by place: with All on screen and
    /// Teammates here, a rival's message passes the first check but not this one.
    /// </summary>
    public EInGameCommunicationVisibility OffScreenVisibility { get; set; }
    public EInGameCommunicationOffScreenDisplay OffScreenDisplay { get; set; }

    static SheetTable<EInGameCommunicationType, InGameCommunicationRSD> Table => s_Table ??= new(static row => row.CommunicationType,
        static type => $"There is more than one time the communication type {type} in the InGameCommunication RSD");

    public static void Init() => Table.Init();
    public static InGameCommunicationRSD? GetCommunicationTypeConfig(EInGameCommunicationType type) => Table.Get(type);

    /// <param name="onSameTeamAsMainPlayer">Whether the sender plays with the player at this screen.</param>
    public static bool IsVisible(EInGameCommunicationVisibility visibility, bool onSameTeamAsMainPlayer) =>
        visibility == EInGameCommunicationVisibility.All || visibility == EInGameCommunicationVisibility.Teammates && onSameTeamAsMainPlayer;
}
