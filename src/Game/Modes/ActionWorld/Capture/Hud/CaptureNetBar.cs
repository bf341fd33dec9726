/*
 * Shows the tries as slots spread along a bar. OnCreate makes the SlotRow from a template and
 * builds it; a new NetSlotNbr builds it again, while TryCount switches the state objects within
 * each slot.
 */
using PawBrawl.Engine.Interface;

namespace PawBrawl.Modes.ActionWorld.Capture.Hud;

/// <summary>The tries as a row of places: open, used up, or closed because there are no more.</summary>
public sealed class CaptureNetBar : TQBehaviour
{
    const int c_TryCountMax = 3, c_Slots = 6;

    /// <summary>
    /// The index is the state number from GetSlotState, so the order must match it.
    /// </summary>
    static readonly string[] s_States = ["Unlocked", "Available", "Consumed"];

    int m_SlotNbr = c_Slots;
    SlotRow? m_Row;

    [NotSetting]
    public int NetSlotNbr
    {
        get => m_SlotNbr;
        set
        {
            value = value < 2 ? 1 : value;
            if (m_SlotNbr == value) return;
            m_SlotNbr = value;
            BuildNetBar();
        }
    }

    /// <summary>
    /// The initial value goes straight to the backing field, so the setter doesn't run before there
    /// is a row.
    /// </summary>
    [NotSetting]
    public int TryCount
    {
        get;
        set
        {
            field = value;
            SetTryCount(value);
        }
    } = c_TryCountMax;

    /// <summary>0 closed, 1 open, 2 used up.</summary>
    public static int GetSlotState(int indx, int tryCount, int tryCountMax) => indx >= tryCountMax ? 0 : indx < tryCount ? 1 : 2;

    public static void SetSlotState(SceneObject netSlot, int slotState)
    {
        for (int i = 0; i < s_States.Length; i++) netSlot.Find(s_States[i])?.SetActive(i == slotState);
    }

    public void SetTryCount(int tryCount)
    {
        // Without a row the comparison with null is false and the loop is skipped. With 2 tries,
        // slots 0 and 1 are open, 2 is used up and 3 to 5 are closed.
        for (int i = 0; i < m_Row?.Slots.Count; i++) SetSlotState(m_Row.Slots[i], GetSlotState(i, Math.Clamp(tryCount, 0, c_TryCountMax), c_TryCountMax));
    }

    public void BuildNetBar()
    {
        // Half a step centres each slot in its share: of 6, the first stands at about 0.083.
        if (m_Row != null) m_Row.Build(m_SlotNbr, i => (i + 0.5f) / m_SlotNbr);
        else TQLog.Error("BuildNetBar fail, cause null references");
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!FindGameObject(out var slot, "NetSlot") || Get<Area>() is not { } bar) return;
        m_Row = new(bar, slot);
        BuildNetBar();
    }
}
