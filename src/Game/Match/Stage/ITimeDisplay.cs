namespace PawBrawl.Match.Stage;

/// <summary>Where players read the match's time.</summary>
public interface ITimeDisplay
{
    SceneObject Object { get; }

    /// <param name="bump">Large, as in the last seconds.</param>
    void SetTimer(int time, bool bump);
}
