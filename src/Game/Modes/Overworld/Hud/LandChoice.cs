using System.Numerics;
using PawBrawl.App.Interactions;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Layout;
using PawBrawl.Framework.HexGrid;
using PawBrawl.Match.Hud.Devices;
using PawBrawl.Modes.Overworld.Lands;

namespace PawBrawl.Modes.Overworld.Hud;

/// <summary>
/// While it is on, the lands that can be reached shine and say what they are. A press on one goes there; stick or keys point at
/// one, which Return, E or a pad's A takes. Before that it is the one below the ship.
/// </summary>
public sealed class LandChoice : TQBehaviour
{
    const string c_Tag = "land-tag", c_ChosenTag = "land-tag-chosen";
    const float c_Points = 0.5f, c_ChosenScale = 1.15f, c_TagOffset = 0.2f;

    /// <summary>Units of a name. Wider ones would lie over those of the lands beside.</summary>
    const float c_WidestName = 112;

    /// <summary>The name that floats over a land, and what lies on it; the second for the one that is pointed at.</summary>
    [Setting] SceneObject? m_Tag, m_Mark, m_ChosenMark;

    readonly List<(HexCell Cell, SceneObject Tag, SceneObject Mark, SceneObject ChosenMark)> m_Lands = [];
    HexCell? m_Chosen;
    bool m_IsNew;

    /// <summary>Taken with keys or a pad.</summary>
    public event Action<Land>? Taken;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (OverworldManager.Instance.Live() is not { CurrentLocationLandIdx: { } here } map || m_Tag == null || m_Mark == null || m_ChosenMark == null) return;
        // Names stand below the middle of their land, as the ship covers the middle.
        var below = GroundPointer.Turn(new(0, -c_TagOffset)).ToVector3XZ();
        var around = new HexCell[HexCell.DiskSize(1)];
        foreach (var cell in around[..here.Disk(1, around)])
        {
            if (map.GetLandFromIndex(cell) is not { } land || LandLooks.KindOf(land) is not { } kind) continue;
            var (tag, mark) = (m_Tag.Copy(Object), Lay(m_Mark));
            LandLooks.Show(tag, kind);
            if (tag.Find("LandName")?.Get<Text>() is { } name && name.PreferredSize() is { X: > c_WidestName } size)
                name.Get<Area>()!.SetSize(size with { X = c_WidestName });
            var place = tag.Add<WorldToScreenUI>();
            place.Initialize(static tag => tag.Object.Destroy());
            place.Show(mark, below);
            m_Lands.Add((cell, tag, mark, Lay(m_ChosenMark)));

            SceneObject Lay(SceneObject mark)
            {
                var laid = mark.Copy(map.OverworldRoot);
                laid.Position = land.Object.Position;
                return laid;
            }
        }
        Choose(m_Lands.Exists(land => land.Cell == here) ? here : null);
        m_IsNew = true;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        foreach (var (_, tag, mark, chosen) in m_Lands)
        {
            tag.Destroy();
            mark.Destroy();
            chosen.Destroy();
        }
        m_Lands.Clear();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // The press that has opened it takes no land.
        if (m_IsNew)
        {
            m_IsNew = false;
            return;
        }
        var devices = World.Get<InputDevices>();
        if (m_Chosen is { } cell && (devices.WentDown(EKey.Return) || devices.WentDown(EKey.E) || devices.WentDown(EKey.JoystickButton0)) && OverworldManager.Instance.Live()?.GetLandFromIndex(cell) is { } land) Taken?.Invoke(land);
        if (devices.LeftStick.Length() > c_Points) Choose(FindToward(GroundPointer.Turn(devices.LeftStick)));
    }

    HexCell? FindToward(Vector2 direction)
    {
        if (OverworldManager.Instance.Live()?.CurrentLocationLandIdx is not { } here || m_Lands.Count == 0) return null;
        var middle = H3Helper.GetLandCoord(here);
        return m_Lands.MaxBy(land => Vector2.Dot((H3Helper.GetLandCoord(land.Cell) - middle).XZ(), direction)).Cell;
    }

    void Choose(HexCell? chosen)
    {
        m_Chosen = chosen;
        foreach (var (cell, tag, mark, chosenMark) in m_Lands)
        {
            bool isChosen = cell == chosen;
            mark.SetActive(!isChosen);
            chosenMark.SetActive(isChosen);
            tag.LocalScale = new(isChosen ? c_ChosenScale : 1);
            if (tag.Get<Row>() is { } row) row.Box = isChosen ? c_ChosenTag : c_Tag;
        }
    }
}
