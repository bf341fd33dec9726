using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Bodies;

/// <summary>The anchors of the model below, which move with its bones.</summary>
public sealed class CharacterAnchors : TQBehaviour
{
    readonly SceneObject?[] m_Anchors = new SceneObject?[(int)ECharacterAnchor.Count];

    /// <summary>None where the model lacks it.</summary>
    public SceneObject? GetAnchor(ECharacterAnchor anchor)
    {
        if (anchor is <= ECharacterAnchor.None or >= ECharacterAnchor.Count) return null;
        ref var found = ref m_Anchors[(int)anchor];
        if (found == null) found = Object.Find($"Anchor{anchor}");
        return found;
    }
}
