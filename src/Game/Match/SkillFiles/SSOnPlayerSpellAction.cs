
namespace PawBrawl.Match.SkillFiles;

/// <summary>What a spell does to players of some side, wherever they are.</summary>
[Settings]
public sealed class SSOnPlayerSpellAction
{
    public string Name { get; set; } = "";
    public bool OnAllies { get; set; }
    public bool OnEnnemies { get; set; }
    public bool OnSelf { get; set; }
    public List<SSApplyPlayerEffect> Effects { get; set; } = [];
}
