using PawBrawl.Engine.Interface;

namespace PawBrawl.Modes.ActionWorld.Facilities;

/// <summary>A mark for each bed; those of the taken ones are on.</summary>
public sealed class SlotsAvailability : TQBehaviour
{
    readonly List<Toggle> m_Slots = [];
    Toggle m_SlotToggleTemplate = null!;

    [NotSetting] public int SlotCount { get; set { field = value; BuildSlots(); } }
    [NotSetting] public int TakenSlotCount { get; set { field = value; MarkTaken(); } }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_SlotToggleTemplate, "SlotToggleTemplate");
    }

    void BuildSlots()
    {
        foreach (var slot in m_Slots) slot.Live()?.Object.Destroy();
        m_Slots.Clear();
        if (m_SlotToggleTemplate == null) return;
        for (int i = 0; i < SlotCount; i++)
        {
            var made = m_SlotToggleTemplate.Object.Copy(m_SlotToggleTemplate.Object.Parent);
            made.SetActive(true);
            m_Slots.Add(made.Get<Toggle>()!);
        }
        MarkTaken();
    }

    void MarkTaken()
    {
        for (int i = 0; i < m_Slots.Count; i++) m_Slots[i].IsOn = i < TakenSlotCount;
    }
}
