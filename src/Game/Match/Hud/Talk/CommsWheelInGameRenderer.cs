using System.Numerics;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Hud.Buttons;
using PawBrawl.Match.Hud.Devices;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.UI.Motion;

namespace PawBrawl.Match.Hud.Talk;

/// <summary>The wheel during a match. It opens beside the fight; a message closes it, and so does a knock-out.</summary>
public sealed class CommsWheelInGameRenderer : CommsWheelRenderer, IKeyButton
{
    const float c_SendDelay = 0.25f;

    /// <summary>Parts of the way of a pad's stick.</summary>
    const float c_StickPoints = 0.5f;

    CommsWheelOpenButton m_OpenButton = null!;
    Button m_CloseButton = null!, m_Blocker = null!;
    bool m_IsOpen, m_IsOpening, m_IsClosing, m_IsPointing;
    CommsWheelInventoryIconCard? m_PointedAt;
    int m_Inversions;

    /// <summary>Came while the wheel was opening.</summary>
    Action? m_OnceOpen;

    public event Action? WheelOpened, WheelClosed;

    public bool IsOpen => m_IsOpen;

    public static Guid? SoundFromCommunicationType(EInGameCommunicationType type) => type switch
    {
        EInGameCommunicationType.ShortMessage => EFmodEvent.PawBrawl_Player_CommsWheel_Message,
        EInGameCommunicationType.Emoticon => EFmodEvent.PawBrawl_Player_CommsWheel_Emote,
        EInGameCommunicationType.Spray => EFmodEvent.PawBrawl_Player_CommsWheel_Spray,
        _ => null,
    };

    public void Close() => CloseWheel(null);

    public void CloseAndLockOpenButton()
    {
        LockOpenButton(true);
        OnceOpen(Close);
    }

    /// <summary>The key that has opened it closes it too.</summary>
    public bool PressKey()
    {
        if (m_IsOpen) OnCloseButtonClick();
        else if (m_OpenButton.Live()?.Button is { IsInteractable: true })
        {
            OnOpenButtonClick();
            return true;
        }
        return false;
    }

    /// <summary>Held, it is let go over what shall be said.</summary>
    public void AimByKey() => m_IsPointing = true;

    /// <summary>After a short press it waits for the mouse.</summary>
    public void ReleaseKey()
    {
        var (pointed, wasPointing) = (m_PointedAt, m_IsPointing);
        StopPointing();
        if (pointed != null) OnceOpen(pointed.Press);
        else if (wasPointing) CancelKey();
    }

    public void CancelKey()
    {
        StopPointing();
        OnceOpen(OnCloseButtonClick);
    }

    public void LockOpenButton(bool value) => m_OpenButton.Live()?.Lock(value);

    /// <summary>The host did not pass it on.</summary>
    public void CommunicationRollback(float duration)
    {
        TQLog.Info($"Communication Rollback : Communication send canceled and reset cooldown to {duration} seconds");
        m_OpenButton.Live()?.StartCooldown(duration);
    }

    public override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("Open")) OnOpenButtonClick();
        else if (button.Name.Contains("Close") || button.Name.Contains("Blocker")) OnCloseButtonClick();
        else return false;
        return true;
    }

    /// <summary>Only places with something in them.</summary>
    public override void SetSlotButtonsInteractable(bool interactable)
    {
        foreach (var card in m_SlotRenderers) card?.SetSlotInteractable(interactable && card.Item != null);
    }

    public void OpenWheel(Action? done)
    {
        if (m_IsOpen || m_IsClosing)
        {
            done?.Invoke();
            return;
        }
        m_IsOpen = true;
        WheelOpened?.Invoke();
        SetShown(m_Blocker, true);
        if (m_Wheel == null) return;
        m_IsOpening = true;
        m_Wheel.SetActive(true);
        AnimActivator.PlayAnimations(m_Wheel, "OpenWheel", onEndAnimation: () =>
        {
            m_IsOpening = false;
            InvertButtons(true, done);
            SetSlotButtonsInteractable(true);
            var next = m_OnceOpen;
            m_OnceOpen = null;
            next?.Invoke();
        });
    }

    public void CloseWheel(Action? done)
    {
        if (!m_IsOpen || m_IsOpening)
        {
            done?.Invoke();
            return;
        }
        m_IsOpen = false;
        WheelClosed?.Invoke();
        SetShown(m_Blocker, false);
        if (m_Wheel == null) return;
        m_IsClosing = true;
        AnimActivator.PlayAnimations(m_Wheel, "OpenWheel", mirrored: true, onEndAnimation: () =>
        {
            m_Wheel.Live()?.SetActive(false);
            m_IsClosing = false;
            InvertButtons(false, done);
        });
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        FindComponent(out m_OpenButton, "OpenButton");
        FindComponent(out m_CloseButton, "CloseButton");
        FindComponent(out m_Blocker, "Blocker");
        m_Wheel.Live()?.SetActive(false);
        SetShown(m_CloseButton, false);
        SetShown(m_Blocker, false);
        // Empty places are hidden, as the wheel cannot be changed during a match.
        foreach (var card in m_SlotRenderers)
            if (card is { Item: null, Root: { } place }) place.SetActive(false);
    }

    public override void Update()
    {
        base.Update();
        if (!m_IsPointing || PawBrawlUI.Instance.Live() is not { } controls) return;
        var pointed = FindPointed(controls.Keys.Pointer);
        if (pointed == m_PointedAt) return;
        m_PointedAt?.SetMarked(false);
        m_PointedAt = pointed;
        m_PointedAt?.SetMarked(true);
    }

    protected override void OnSlotItemPreClicked()
    {
        base.OnSlotItemPreClicked();
        if (m_CloseButton != null) m_CloseButton.Interactable = false;
    }

    protected override void OnSlotItemClicked(CommsWheelInventoryIconCard card, int index)
    {
        if (card.Item is not { } item) return;
        CoroutineManager.Delay(c_SendDelay, () =>
        {
            var type = Communication.TypeOf(item.ToString());
            if (InGameCommunicationRSD.GetCommunicationTypeConfig(type) is not { } row)
            {
                TQLog.Error($"Error when getting config of item with friendly ID : {item} and type {type}. Can't display in game Communication.");
                return;
            }
            m_OpenButton.Live()?.StartCooldown(row.CoolDownDuration);
            if (VoduzNetworker.IsMainPlayerSet) VoduzNetworker.MainPlayer.RPC_CreateCommunication(item.ToString());
            if (SoundFromCommunicationType(type) is { } sound) new SoundEvent(sound).Play();
            CloseWheel(null);
        });
    }

    void OnceOpen(Action action)
    {
        if (m_IsOpening) m_OnceOpen = action;
        else action();
    }

    void StopPointing()
    {
        m_PointedAt?.SetMarked(false);
        (m_PointedAt, m_IsPointing) = (null, false);
    }

    /// <summary>Under the mouse, or where a pad's stick points from the wheel's middle.</summary>
    CommsWheelInventoryIconCard? FindPointed(AimPointer pointer)
    {
        var middle = m_Wheel.Position.XY();
        if (pointer.Stick is { } stick && stick.Length() < c_StickPoints) return null;
        CommsWheelInventoryIconCard? best = null;
        float most = 0;
        foreach (var card in m_SlotRenderers)
        {
            if (card is not { Item: not null, Root: { } place }) continue;
            if (pointer.Stick is not { } way)
            {
                if (place.Get<Area>()!.WorldRect().Contains(pointer.Place)) return card;
                continue;
            }
            float along = Vector2.Dot(Vector2.Normalize(place.Position.XY() - middle), way);
            if (along > most) (best, most) = (card, along);
        }
        return best;
    }

    void OnOpenButtonClick()
    {
        if (m_OpenButton.Live()?.Button is { } button) button.Interactable = false;
        SetSlotButtonsInteractable(false);
        OpenWheel(null);
    }

    void OnCloseButtonClick()
    {
        if (m_IsOpening) return;
        if (m_CloseButton != null) m_CloseButton.Interactable = false;
        SetSlotButtonsInteractable(false);
        CloseWheel(null);
    }

    /// <summary>One takes the other's place. Closed again meanwhile, only the last word counts.</summary>
    void InvertButtons(bool opening, Action? done)
    {
        var open = m_OpenButton.Live()?.Button;
        int inversion = ++m_Inversions;
        OpenButton(opening ? open : m_CloseButton, false, () =>
        {
            if (inversion == m_Inversions) OpenButton(opening ? m_CloseButton : open, true, done);
            else done?.Invoke();
        });
    }

    void OpenButton(Button? button, bool show, Action? done)
    {
        if (button == null)
        {
            done?.Invoke();
            return;
        }
        int inversion = m_Inversions;
        button.Interactable = false;
        if (show) button.Object.SetActive(true);
        AnimActivator.PlayAnimations(button.Object, "Open", mirrored: !show, onEndAnimation: () =>
        {
            if (inversion == m_Inversions)
            {
                button.Interactable = true;
                // A message or a knock-out came meanwhile.
                m_OpenButton.Live()?.Unlock();
                if (!show) button.Object.SetActive(false);
            }
            done?.Invoke();
        });
    }

    static void SetShown(Button button, bool shown)
    {
        if (button != null) button.Object.SetActive(shown);
    }
}
