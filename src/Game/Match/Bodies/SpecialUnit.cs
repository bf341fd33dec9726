using PawBrawl.App.Interactions;

namespace PawBrawl.Match.Bodies;

/// <summary>A thing that a skill has put into an arena.</summary>
public sealed class SpecialUnit : ActionWorldObject
{
    protected override void OnCreate()
    {
        m_Type = EObjectType.UnitSpecial;
        base.OnCreate();
    }
}
