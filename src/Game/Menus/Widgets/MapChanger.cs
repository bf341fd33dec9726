/*
 * Steps through the maps with two buttons and hands the choice to matchmaking. A press goes
 * through MoveSelecter to RefreshMap, which updates name and banner, tells listeners and stores
 * the map.
 */
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Menus.Widgets;

/// <summary>Chooses the arena for a match of one's own. Waits for its first user.</summary>
public sealed class MapChanger : TQBehaviour
{
    const string c_MapBannerPath = "MapBanner/";

    [Setting] EPawBrawlMap m_Map;
    Image m_MapBanner = null!;
    Text m_MapNameText = null!;

    public event Action<EPawBrawlMap>? OnMapChange;

    /// <summary>After the last one comes the first.</summary>
    public void MoveSelecter(int step)
    {
        const int c_Count = (int)EPawBrawlMap.Count;
        // Adding the count keeps the sum from going below 0. With 5 maps, a step of -1 from 0
        // gives (0 - 1 + 5) % 5 = 4, the last.
        m_Map = (EPawBrawlMap)(((int)m_Map + step % c_Count + c_Count) % c_Count);
        RefreshMap();
    }

    public void RefreshMap()
    {
        if (m_MapNameText != null) m_MapNameText.Value = m_Map.ToString();
        // If no banner loads, the previous one stays.
        if (m_MapBanner != null && AssetLoader.LoadAsset<Sprite>(EBundle.PawBrawl, c_MapBannerPath + m_Map, logError: false) is { } banner) m_MapBanner.Sprite = banner;
        // Listeners run before MatchmakingData.Map is set and should use the argument.
        OnMapChange?.Invoke(m_Map);
        MatchmakingData.Map = m_Map;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_MapBanner, "MapBanner");
        FindComponent(out m_MapNameText, "MapNameText");
        if (FindComponent(out Button left, "LeftButton")) left.Clicked += () => MoveSelecter(-1);
        if (FindComponent(out Button right, "RightButton")) right.Clicked += () => MoveSelecter(1);
        MatchmakingData.Map = m_Map;
    }
}
