using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;

namespace PawBrawl.Match.Photos;

/// <summary>
/// Put beside a <see cref="ScreenUIToWorld"/> it lets the player turn the model by dragging. The model runs on for a moment, and some time
/// later turns back to how it stood.
/// </summary>
public sealed class ModelSpin : TQBehaviour, IDragBegin, IDrag, IDragEnd
{
    /// <summary>Degrees for each unit of the world that the pointer moves.</summary>
    const float c_RotationSpeed = 50;

    /// <summary>What is left of the spin after a sixtieth of a second.</summary>
    const float c_Left = 0.9f;
    const float c_DelayResetRot = 2, c_DurationResetRot = 2, c_Still = 0.02f, c_Distance = 10, c_Frame = 1 / 60f;

    /// <summary>Degrees: in all, and in this frame.</summary>
    float m_Turned, m_Spin;
    float m_Rested;
    bool m_IsHeld, m_IsMoved;
    SceneObject? m_Model;

    void IDragBegin.OnDragBegin(PointerEvent e) => m_IsHeld = true;
    void IDragEnd.OnDragEnd(PointerEvent e) => m_IsHeld = false;

    void IDrag.OnDrag(PointerEvent e)
    {
        if (CameraManager.Camera is not { } camera) return;
        float unitsPerPixel = 2 * c_Distance * MathF.Tan(camera.FieldOfView * Angles.ToRadians / 2) / Visuals.Current.ScreenSize.Y;
        m_Spin = e.Delta.X * unitsPerPixel * c_RotationSpeed;
        m_IsMoved = true;
        AddRotation(m_Spin);
    }

    /// <summary>An empty area would let pointers through.</summary>
    protected override void OnCreate()
    {
        base.OnCreate();
        if (Get<Graphic>() == null) Object.Add<Image>(image => (image.Style, image.Color) = ("none", Color.Clear));
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Follow(Get<ScreenUIToWorld>()?.GameObjectRoot);
        // Held still, it stays where it is let go.
        if (m_IsHeld && !m_IsMoved) m_Spin = 0;
        m_IsMoved = false;
        if (m_IsHeld || m_Turned == 0) return;
        m_Spin *= MathF.Pow(c_Left, World.Clock.RealDelta / c_Frame);
        if (MathF.Abs(m_Spin) > c_Still)
        {
            AddRotation(m_Spin);
            return;
        }
        m_Rested += World.Clock.RealDelta;
        if (m_Rested < c_DelayResetRot) return;
        float part = Math.Clamp((m_Rested - c_DelayResetRot) / c_DurationResetRot, 0, 1);
        AddRotation(-m_Turned * part, isByPlayer: false);
    }

    void AddRotation(float degrees, bool isByPlayer = true)
    {
        if (isByPlayer) m_Rested = 0;
        if (m_Model == null) return;
        m_Turned += degrees;
        m_Model.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitY, degrees * Angles.ToRadians);
    }

    /// <summary>Whoever places it anew also turns it back.</summary>
    void Follow(SceneObject? model)
    {
        if (model == m_Model) return;
        (m_Model, m_Turned, m_Spin) = (model, 0, 0);
        if (Get<ScreenUIToWorld>()?.SUITWObject is { } placed) placed.OnUpdatedTransformEvt += () => m_Turned = 0;
    }
}
