using System.Numerics;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Stage;
using PawBrawl.UI.Layout;

namespace PawBrawl.Match.Hud.Buttons;

/// <summary>
/// A button whose actions rest after use, each for its own time; one of them is shown. Held for a moment it aims: towards the
/// finger, once that has left the button.
/// </summary>
/// <typeparam name="T">Names the actions.</typeparam>
public abstract class CooldownButton<T> : BaseFillableButton where T : struct, Enum
{
    const float c_MinCD = 0.001f, c_HoldMinDuration = 0.25f;

    /// <summary>Seconds for which a tap that came too early is remembered.</summary>
    const float c_Remembers = 0.25f;

    /// <summary>One action of the button.</summary>
    public sealed class CDData
    {
        public T index;
        public Sprite? Sprite;
        public Action? OnClick;
        internal float m_CurrentCd;

        /// <summary>Seconds.</summary>
        public float Cooldown { get; set => field = Math.Max(value, c_MinCD); } = c_MinCD;
    }

    readonly Dictionary<T, CDData> m_CooldownDictionary = [];
    [Setting] bool m_UseUnscaledDeltaTime;
    T m_CurrentCDData;
    float m_HoldDuration, m_WantedFor;
    bool m_IsLocked;
    SceneObject? m_HoldDirection;

    /// <summary>While it aims, in each frame: a direction on the screen, zero with the finger still on the button.</summary>
    public event Action<Vector2>? OnHold;
    public event Action? OnHoldStop;

    public bool IsHolding => m_TQHoldingButton is { IsPressed: true };

    /// <summary>The player wants one blow after the other while he holds the button.</summary>
    public static bool ModeHoldToFire => MainSave.GameplayHoldToFire;

    public void SetCooldown(T index, float seconds)
    {
        if (m_CooldownDictionary.TryGetValue(index, out var data)) data.Cooldown = seconds;
    }

    /// <summary>It can be used again from the next frame on.</summary>
    public void ResetMinCooldown(T index)
    {
        if (m_CooldownDictionary.TryGetValue(index, out var data)) data.m_CurrentCd = c_MinCD;
    }

    /// <summary>It was used by other means than this button.</summary>
    public void StartCooldown(T index)
    {
        if (!m_CooldownDictionary.TryGetValue(index, out var data)) return;
        data.m_CurrentCd = data.Cooldown;
        if (index.Equals(m_CurrentCDData)) RefreshInteractable();
    }

    /// <summary>It cannot be used whether it is ready or not, and says so.</summary>
    public void Lock(bool isLocked)
    {
        m_IsLocked = isLocked;
        RefreshInteractable();
    }

    /// <summary>In place of the one before.</summary>
    public void AddOnClick(T index, Action callback)
    {
        if (m_CooldownDictionary.TryGetValue(index, out var data)) data.OnClick = callback;
    }

    public void AddOnClick(Action callback) => AddOnClick(m_CurrentCDData, callback);

    public void SetActive(T index)
    {
        if (!m_CooldownDictionary.TryGetValue(index, out var data)) return;
        m_CurrentCDData = index;
        m_ShinyEffect.Live()?.ResetEffect();
        if (m_IconImg != null && data.Sprite != null) m_IconImg.Sprite = data.Sprite;
        RefreshInteractable();
    }

    public void SetIcon(T index, Sprite? sprite)
    {
        if (!m_CooldownDictionary.TryGetValue(index, out var data)) return;
        data.Sprite = sprite;
        if (index.Equals(m_CurrentCDData) && m_IconImg != null) m_IconImg.Sprite = sprite;
    }

    protected override void FindComponents()
    {
        base.FindComponents();
        m_HoldDirection = Object.Find("HoldDirection");
        if (m_HoldDirection.IsValid("CooldownButton.HoldDirection")) m_HoldDirection.SetActive(false);
        foreach (var key in Enum.GetValues<T>())
            if (Convert.ToInt32(key) >= 0 && key.ToString() != "Count") m_CooldownDictionary.Add(key, new CDData { index = key });
        if (m_TQHoldingButton == null) return;
        m_TQHoldingButton.AddListener(FireHoldingClick);
        m_TQHoldingButton.IgnoreInputExit = true;
        m_TQHoldingButton.OnHoldUp += OnHoldUp;
    }

    protected override void OnStart()
    {
        base.OnStart();
        SetActive(m_CurrentCDData);
        m_SliderImg.Live()?.SetFillAmount(1);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        float dt = m_UseUnscaledDeltaTime ? World.Clock.RealDelta : World.Clock.Delta;
        foreach (var data in m_CooldownDictionary.Values)
        {
            if (data.m_CurrentCd <= 0) continue;
            data.m_CurrentCd -= dt;
            if (data.index.Equals(m_CurrentCDData)) RefreshCooldown(data);
        }
        if (m_WantedFor > 0)
        {
            m_WantedFor -= World.Clock.RealDelta;
            if (m_CooldownDictionary[m_CurrentCDData].m_CurrentCd <= 0) OnClickListener();
        }
        if (m_TQHoldingButton is not { IsHolding: true })
        {
            // No event comes for a finger that has slid off a button that fires while held, so it is noticed here.
            if (m_HoldDuration > 0) StopHolding();
            return;
        }
        m_HoldDuration = Math.Min(m_HoldDuration + World.Clock.Delta, c_HoldMinDuration);
        if (m_HoldDuration >= c_HoldMinDuration) FireHoldInput();
    }

    /// <summary>Nobody tells that a hidden button was let go.</summary>
    protected override void OnDisabled()
    {
        base.OnDisabled();
        m_WantedFor = 0;
        StopHolding();
    }

    void RefreshCooldown(CDData data)
    {
        m_SliderImg.Live()?.SetFillAmount(1 - data.m_CurrentCd / data.Cooldown);
        if (data.m_CurrentCd > 0) return;
        Shine();
        RefreshInteractable();
    }

    void RefreshInteractable() => SetInteractable(!m_IsLocked && m_CooldownDictionary[m_CurrentCDData].m_CurrentCd <= 0, m_IsLocked);

    void FireHoldInput()
    {
        var direction = Vector2.Zero;
        if (m_TQHoldingButton is { IsHoldingOutside: true }) direction = GetHoldInput();
        if (m_HoldDirection != null)
        {
            m_HoldDirection.SetActive(direction != Vector2.Zero);
            if (direction != Vector2.Zero) m_HoldDirection.LocalAngles = new(0, 0, MathF.Atan2(direction.Y, direction.X) * Angles.ToDegrees);
        }
        OnHold?.Invoke(direction.NormalizedSafe());
    }

    /// <summary>From the button to the nearest finger or the mouse, measured in buttons.</summary>
    Vector2 GetHoldInput()
    {
        var devices = World.Get<InputDevices>();
        var area = Get<Area>()!;
        var center = CanvasUtility.WorldToScreenPoint(Object.Position).XY();
        var size = new Vector2(area.Width, area.Height);
        if (devices.Fingers.Count == 0) return (devices.Mouse - center) / size;
        var nearest = new Vector2(float.MaxValue);
        foreach (var finger in devices.Fingers)
            if ((finger.Position - center) / size is var offset && offset.LengthSquared() < nearest.LengthSquared()) nearest = offset;
        return nearest;
    }

    void FireHoldingClick()
    {
        if (ModeHoldToFire) OnClickListener();
    }

    void OnHoldUp()
    {
        if (!ModeHoldToFire)
        {
            if (m_CooldownDictionary[m_CurrentCDData].m_CurrentCd <= 0) OnClickListener();
            else m_WantedFor = c_Remembers;
        }
        StopHolding();
    }

    void StopHolding()
    {
        bool wasAiming = m_HoldDuration >= c_HoldMinDuration;
        m_HoldDuration = 0;
        if (wasAiming) OnHoldStop?.Invoke();
        m_HoldDirection.Live()?.SetActive(false);
    }

    void OnClickListener()
    {
        if (m_TQHoldingButton is not { IsInteractable: true } || IsBlocked()) return;
        m_WantedFor = 0;
        var data = m_CooldownDictionary[m_CurrentCDData];
        new SoundEvent(EFmodEvent.Menu_ButtonPress_Select).Play();
        data.OnClick?.Invoke();
        data.m_CurrentCd = data.Cooldown;
        PawBrawlRessourcesHelper.LoadImpactEffect().Live()?.Copy(Object);
        m_ShinyEffect.Live()?.ResetEffect();
        SetInteractable(false, false);
    }
}
