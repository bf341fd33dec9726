namespace PawBrawl.Match.SkillFiles;

/// <summary>What a copy of a skill's file does from its start to its end. The file knows no more of it.</summary>
interface IRunningSkill
{
    void Update();

    /// <summary>Lets go of all that it held. The copy's object may be on its way out already.</summary>
    void Clear();
}
