/*
 * Loads each XML file that is a scene object with an Area on its root, and asks every
 * UI_CommonAnimator in it, inactive ones included, for its fault. FindFault does the judging; this
 * check names the place and counts.
 */
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Motion;

namespace PawBrawl.Checks;

/// <summary>Animations of the templates that nobody would see, or that leave their object looking different.</summary>
public sealed class MotionCheck : IContentCheck
{
    public string Check(Assets assets, Action<ContentError> report)
    {
        int animations = 0;
        foreach (var file in assets.Files.Where(static f => f.Extension == ".xml"))
        {
            if (assets.Find(typeof(SceneObject), file.Address, "") is not SceneObject template || template.Get<Area>() == null) continue;
            // Equal faults under the same name are reported once per file, though each animator is
            // still counted.
            var said = new HashSet<string>();
            foreach (var animator in template.GetAll<UI_CommonAnimator>(includeInactive: true))
            {
                animations++;
                string name = $"{animator.Object.Name}, animation '{animator.AnimName}'";
                if (animator.FindFault() is { } fault && said.Add(name + fault)) report(new ContentError(file.Name, 1, name, fault));
            }
        }
        return $"{animations} animations of templates";
    }
}
