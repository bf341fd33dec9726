/*
 * Fills the static hooks of UIWrapper, so that callers can ask about touches, texts and columns
 * without knowing the framework. The first instance created does this once, and also gives the
 * interface its text lookup, its deafness during locks and fades, and its press sounds. From then
 * on control comes in through those delegates. When a language has been loaded, RefreshTexts goes
 * through every scene root and renews the texts and dropdowns already there.
 */
using System.Numerics;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Layout;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Controls;
using PawBrawl.UI.Events;

namespace PawBrawl.UI.Helpers;

/// <summary>
/// Joins the interface with the framework: answers <see cref="UIWrapper"/>, and gives texts that begin with @ their words
/// in the player's language. Stands in the core scene.
/// </summary>
public sealed class UIWrapperInitializer : TQBehaviour
{
    /// <summary>
    /// Static, so it outlasts the instance: a second one hooks nothing, and handlers such as
    /// PressSounds.Play are not added twice.
    /// </summary>
    static bool s_Initialized;

    /// <summary>
    /// Looked up anew at each use, so the hooks answer for the interface of the moment, and null
    /// means there is none.
    /// </summary>
    static UserInterface? Interface => World.Loop.TryGet<UserInterface>();

    protected override void OnCreate()
    {
        base.OnCreate();
        if (s_Initialized) return;
        s_Initialized = true;
        // Without a mouse the point is (0, 0), and the lower left corner is tested.
        UIWrapper.IsPointerOverGameObject = static () => CheckUIUnderPosition(World.Loop.TryGet<InputDevices>()?.Mouse ?? default);
        UIWrapper.IsPointerOverGameObjectWithParam = static id => CheckUIUnderPosition(PositionOf(id));
        UIWrapper.LocalizeText = OnLocalizeText;
        UIWrapper.GetVerticalLayoutGroupContainer = OnGetVerticalLayoutGroupContainer;
        UIWrapper.CurrentEventSystemIsNull = static () => Interface == null;
        // The interface has to be in the loop by now: the flag is already set, so later instances
        // do not come back to this step.
        if (Interface is { } ui)
        {
            (ui.Texts, ui.IsDeaf) = (Localization.GetLocalizedText, static () => RegisterUI.IsLockedUIEvents || BlackFader.IsFading);
            ui.Pressing += PressSounds.Play;
        }
        Localization.OnLoadLanguage += RefreshTexts;
        // Whoever translates sees at once what he has written.
        if (World.Loop.TryGet<Assets>() is { } assets) assets.Changed += static file => { if (file.Extension == ".texts") Localization.LoadLanguage(Localization.GetLanguage()); };
    }

    /// <summary>Whether anything there keeps touches from the game.</summary>
    static bool CheckUIUnderPosition(Vector2 screenPos) =>
        Interface?.Pointers.AllAt(screenPos).Exists(static hit => hit.Get<UninputIgnoreUI>().IsNull() && hit.Get<Area>().IsNonNull()) ?? false;

    /// <summary>The lower left corner for a finger that is not there.</summary>
    static Vector2 PositionOf(int finger) => World.Loop.TryGet<InputDevices>()?.Fingers.FirstOrDefault(f => f.Id == finger).Position ?? default;

    /// <summary>
    /// An id that is given wins; an empty one means that the text's present value is the id. If
    /// both are empty, the text stays as it is.
    /// </summary>
    void OnLocalizeText(SceneObject go, string overridenTextId)
    {
        var text = go.Get<Text>();
        if (!text.IsValid(Name + ".Text")) return;
        string id = overridenTextId.Length > 0 ? overridenTextId : text.Value;
        if (id.Length > 0) text.Value = Localization.GetLocalizedText(id);
    }

    static SceneObject? OnGetVerticalLayoutGroupContainer(SceneObject gameObject)
    {
        var column = gameObject.GetBelow<Column>();
        return column.IsValid("gameObject.VerticalLayoutGroup") ? column.Object : null;
    }

    static void RefreshTexts()
    {
        // Language and words reach the faces before the loop below refreshes the texts that are
        // drawn with them.
        if (Interface is { } ui) (ui.Faces.Language, ui.Faces.Words) = (Localization.TextLanguage.ToString(), Localization.Words);
        foreach (var root in World.Scenes.Roots())
        {
            // Inactive ones are included, so a hidden screen already has the new language when it
            // opens.
            foreach (var text in root.GetAll<Text>(includeInactive: true))
            {
                text.Value = Localization.Retell(text.Value);
                text.Refresh();
            }
            // ConvertAll builds a new list, so the options are assigned as a whole and not changed
            // in place.
            foreach (var choice in root.GetAll<Dropdown>(includeInactive: true)) choice.Options = choice.Options.ConvertAll(Localization.Retell);
        }
    }
}
