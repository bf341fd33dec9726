using PawBrawl.Engine;
using PawBrawl.Engine.Scripting;

namespace PawBrawl.Desktop.Gallery;

sealed class GalleryCommand : ScriptCommand
{
    public override string Usage => "gallery NAME";

    public override void Begin(string[] args)
    {
        if (!World.Get<GalleryViewer>().Show(args[0])) throw new ArgumentException($"There is nothing called '{args[0]}' in the gallery.");
    }
}
