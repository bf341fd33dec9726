using PawBrawl.UI.Buttons;

namespace PawBrawl.Menus.Friends;

/// <summary>By what lists of players are sorted.</summary>
public enum EPlayerProfileCategory { Level, TarvoUserName, PlayFabDisplayName, RankPoints, LastSeenAt, Count }

public sealed class PlayerSortButton : EnumButton<EPlayerProfileCategory>;
