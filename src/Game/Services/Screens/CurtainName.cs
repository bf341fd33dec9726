using PawBrawl.Engine.Content;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Services.Screens;

/// <summary>
/// The game's name on a curtain. It comes last and goes first: otherwise it and the words of the screen behind shine through each other. From one
/// curtain to the next it stays.
/// </summary>
[Requires(typeof(CanvasGroup))]
public sealed class CurtainName : TQBehaviour
{
    /// <summary>How much the curtain covers when the name begins to come.</summary>
    const float c_Begins = 0.7f;

    static readonly List<CurtainName> s_Shown = [];

    CanvasGroup m_Group = null!;

    float Cover
    {
        get
        {
            float cover = 1;
            for (var above = Object.Parent; above != null; above = above.Parent) cover *= above.Get<CanvasGroup>()?.Alpha ?? 1;
            return cover;
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Group = Get<CanvasGroup>()!;
    }

    protected override void OnEnabled()
    {
        s_Shown.Add(this);
        Follow();
    }

    protected override void OnDisabled() => s_Shown.Remove(this);

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        Follow();
    }

    void Follow() => m_Group.Alpha = s_Shown.Any(other => other != this && other.Cover >= 1) ? 1 : (Cover - c_Begins) / (1 - c_Begins);
}
