namespace PawBrawl.Engine;

/// <summary>A component that makes more than its scene's file says, and begins with that before the scene comes in, as it takes longer than a picture may.</summary>
public interface IComesReady
{
    /// <summary>Asked in each frame before, while nothing of the scene runs yet: false as long as something is being made.</summary>
    bool GetReady();
}
