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
    /// <summary>
    /// How much is covered when the name begins to come and when it is there; when it begins to go and when it is gone. It begins to go late, since one
    /// curtain may open while the next closes.
    /// </summary>
    const float c_Comes = 0.8f, c_There = 0.95f, c_Goes = 0.88f, c_Gone = 0.72f;

    static readonly List<CurtainName> s_Shown = [];
    static float s_Alpha;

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
        if (s_Shown.Count == 0) s_Alpha = 0;
        s_Shown.Add(this);
        Follow();
    }

    protected override void OnDisabled() => s_Shown.Remove(this);

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        Follow();
    }

    void Follow()
    {
        float open = 1;
        foreach (var name in s_Shown) open *= 1 - name.Cover;
        float covered = 1 - open;
        m_Group.Alpha = s_Alpha = Math.Max(Part(covered, c_Comes, c_There), Math.Min(s_Alpha, Part(covered, c_Gone, c_Goes)));
    }

    static float Part(float value, float none, float all) => Math.Clamp((value - none) / (all - none), 0, 1);
}
