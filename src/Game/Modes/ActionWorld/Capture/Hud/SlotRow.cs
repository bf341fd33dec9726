using System.Numerics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Modes.ActionWorld.Capture.Hud;

/// <summary>Copies of one mark along a bar. The mark itself stays hidden.</summary>
sealed class SlotRow(Area bar, SceneObject template)
{
    readonly List<SceneObject> m_Slots = [];

    public IReadOnlyList<SceneObject> Slots => m_Slots;

    /// <param name="placeOf">How far along the bar each one stands, 0 to 1.</param>
    public void Build(int count, Func<int, float> placeOf)
    {
        foreach (var old in m_Slots) old.Live()?.Destroy();
        m_Slots.Clear();
        template.SetActive(false);
        float height = template.Get<Area>()!.AnchoredPosition.Y;
        for (int i = 0; i < count; i++)
        {
            var slot = template.Copy(bar.Object);
            var area = slot.Get<Area>()!;
            area.AnchorMin = area.AnchorMax = new(0.5f);
            area.AnchoredPosition = new Vector2(bar.Width * (placeOf(i) - 0.5f), height);
            slot.SetActive(true);
            m_Slots.Add(slot);
        }
    }
}
