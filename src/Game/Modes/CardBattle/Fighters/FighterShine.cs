using PawBrawl.Engine.Graphics;

namespace PawBrawl.Modes.CardBattle.Fighters;

/// <summary>A fighter turns red for a moment when it is hit, and stays green while its card is held.</summary>
public sealed class FighterShine : TQBehaviour
{
    const float c_Seconds = 0.2f, c_Strength = 0.4f;
    const string c_Flash = "_FlashColor", c_Enable = "_EnableFlash";

    static readonly Color s_Hit = new(1, 0, 0, 1), s_Selected = new(0, 1, 0, 1);

    Material[] m_Materials = [];
    float m_Left;

    public void Flash()
    {
        Show(s_Hit);
        m_Left = c_Seconds;
    }

    public void Select(bool selected)
    {
        if (selected) Show(s_Selected);
        else Restore();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Materials = [.. Object.GetAll<Renderer>(includeInactive: true).SelectMany(static renderer => renderer.Materials)];
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_Left > 0 && (m_Left -= World.Clock.Delta) <= 0) Restore();
    }

    void Show(Color color)
    {
        foreach (var material in m_Materials)
        {
            material.SetColor(c_Flash, color);
            material.SetFloat(c_Enable, c_Strength);
        }
    }

    void Restore()
    {
        foreach (var material in m_Materials) material.SetFloat(c_Enable, 0);
    }
}
