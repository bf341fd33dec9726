namespace PawBrawl.Framework.Objects;

/// <summary>Questions about the interface for code that does not know it. The interface fills it (<c>UIWrapperInitializer</c>).</summary>
public static class UIWrapper
{
    /// <summary>Whether the mouse is over an interface object.</summary>
    public static Func<bool>? IsPointerOverGameObject { get; set; }

    /// <summary>Whether the finger with that id is.</summary>
    public static Func<int, bool>? IsPointerOverGameObjectWithParam { get; set; }

    /// <summary>Puts the text of an id, by default of the one it shows, into an object's text.</summary>
    public static Action<SceneObject, string>? LocalizeText { get; set; }

    /// <summary>The object on or below another one that stacks its contents downward.</summary>
    public static Func<SceneObject, SceneObject?>? GetVerticalLayoutGroupContainer { get; set; }

    public static Func<bool>? CurrentEventSystemIsNull { get; set; }
}
