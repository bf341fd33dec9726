namespace PawBrawl.Data.Saves;

/// <summary>Opens a save with its object, and writes it when the program is paused or ends and when the scene changes.</summary>
public abstract class SaveKeeper : TQBehaviour
{
    protected abstract void Open();
    protected abstract void Write();

    protected override void OnCreate()
    {
        base.OnCreate();
        Open();
        ReceivesUpdates = false;
        World.Scenes.ActiveChanged += OnSceneChanged;
    }

    protected override void OnDestroyed()
    {
        World.Scenes.ActiveChanged -= OnSceneChanged;
        base.OnDestroyed();
    }

    protected override void OnPaused(bool paused) => Write();
    protected override void OnQuit() => Write();

    void OnSceneChanged(Scene from, Scene to) => Write();
}
