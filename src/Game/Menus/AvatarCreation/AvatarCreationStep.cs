/*
 * Describes the steps of making an avatar, each of which pairs a screen of the state machine with
 * the settings that its surroundings read: back and start-over buttons, text of the next button,
 * title, background, avatar. A step is first started with StartState, which switches the state
 * machine and remembers the screen. After that OnNextButtonClicked hands the click to that screen,
 * which decides between the two callbacks. The subclasses fix the screen and its look, while the
 * constructor arguments vary from one use to another. Steps for a body part also tell their screen
 * which part it is about.
 */
using PawBrawl.App.Flow;
using PawBrawl.Data.Skins;

namespace PawBrawl.Menus.AvatarCreation;

/// <summary>One step on the way to an avatar: the screen it opens, and what the frame around that shows.</summary>
public abstract class AvatarCreationStep(DynamicFSM stateMachine, EAvatarSkinBodyPart bodyPart, bool needBackButton, bool needStartOverButton, string nextButtonTextId)
{
    /// <summary>
    /// Set by StartState and kept so that a later click on next reaches the same screen. It is null
    /// before the first start.
    /// </summary>
    BaseAvatarCreationMenuState? m_State;

    /// <summary>What the camera looks at.</summary>
    public EAvatarSkinBodyPart BodyPart => bodyPart;
    public bool NeedBackButton => needBackButton;
    public bool NeedStartOverButton => needStartOverButton;
    public string NextButtonTextId => nextButtonTextId;

    public abstract bool DisplayAvatar { get; }
    public abstract EPBAppState StateType { get; }

    /// <summary>Empty without a title.</summary>
    public abstract string TitleTextId { get; }
    public abstract bool HasCommonBackground { get; }

    /// <summary>The screen enters in the next frame: until then it can be told what it is about.</summary>
    public virtual BaseAvatarCreationMenuState? StartState()
    {
        // The switch is requested before the screen is fetched. If the state found under StateType
        // is not a BaseAvatarCreationMenuState, the cast gives null, and so do the return value
        // and the remembered screen.
        stateMachine.SetState(StateType);
        return m_State = stateMachine.GetState(StateType) as BaseAvatarCreationMenuState;
    }

    /// <summary>
    /// The screen may call valid at once, later, or call error instead, so a caller must not go on
    /// before valid comes. Without a remembered screen neither callback is called.
    /// </summary>
    public virtual void OnNextButtonClicked(Action? valid, Action? error) => m_State?.OnNextButtonClicked(valid, error);
}

/// <summary>
/// The one step here that hides the avatar. Its screen keeps the base's answer to next, so valid is
/// called immediately.
/// </summary>
public sealed class ZavaruzaSpeechAvatarCreationStep(DynamicFSM stateMachine, bool needBackButton, bool needStartOverButton, string nextButtonTextId) :
    AvatarCreationStep(stateMachine, EAvatarSkinBodyPart.None, needBackButton, needStartOverButton, nextButtonTextId)
{
    public override bool DisplayAvatar => false;
    public override EPBAppState StateType => EPBAppState.ZavaruzaSpeechMenu;
    public override string TitleTextId => "";
    public override bool HasCommonBackground => false;
}

/// <summary>A choice for one part of the avatar, on a screen that is told which.</summary>
public abstract class BodyPartAvatarCreationStep(DynamicFSM stateMachine, EAvatarSkinBodyPart bodyPart, bool needBackButton, bool needStartOverButton, string nextButtonTextId) :
    AvatarCreationStep(stateMachine, bodyPart, needBackButton, needStartOverButton, nextButtonTextId)
{
    public override bool DisplayAvatar => true;
    public override bool HasCommonBackground => true;

    public override BaseAvatarCreationMenuState? StartState()
    {
        // The base must run first, because it finds the screen. The part has to be set before the
        // screen enters: BodyPartSelectionMenuState looks up the worn piece with it in Enter, and
        // would otherwise take the piece of whatever part it held before.
        var screen = base.StartState();
        (screen as BodyPartSelectionMenuState)?.SetBodyPart(BodyPart);
        return screen;
    }
}

public sealed class BodyPartItemAvatarCreationStep(DynamicFSM stateMachine, EAvatarSkinBodyPart bodyPart, bool needBackButton, bool needStartOverButton, string nextButtonTextId) :
    BodyPartAvatarCreationStep(stateMachine, bodyPart, needBackButton, needStartOverButton, nextButtonTextId)
{
    public override EPBAppState StateType => EPBAppState.BodyPartItemSelectionMenu;
    /// <summary>
    /// The enum member's name becomes part of the text id, so renaming a member also changes the
    /// key that is looked up. A member called Head would give AvatarCreationBodyPartHeadTitle.
    /// </summary>
    public override string TitleTextId => $"AvatarCreationBodyPart{BodyPart}Title";
}

public sealed class BodyPartColorAvatarCreationStep(DynamicFSM stateMachine, EAvatarSkinBodyPart bodyPart, bool needBackButton, bool needStartOverButton, string nextButtonTextId) :
    BodyPartAvatarCreationStep(stateMachine, bodyPart, needBackButton, needStartOverButton, nextButtonTextId)
{
    public override EPBAppState StateType => EPBAppState.BodyPartColorSelectionMenu;
    /// <summary>
    /// Same scheme as for the shapes, but with Color before Title, so one part can have a different
    /// title on each of its two screens. Head would give AvatarCreationBodyPartHeadColorTitle.
    /// </summary>
    public override string TitleTextId => $"AvatarCreationBodyPart{BodyPart}ColorTitle";
}

public sealed class MessageAvatarCreationStep(DynamicFSM stateMachine, bool needBackButton, bool needStartOverButton, string nextButtonTextId) :
    AvatarCreationStep(stateMachine, EAvatarSkinBodyPart.None, needBackButton, needStartOverButton, nextButtonTextId)
{
    public override bool DisplayAvatar => true;
    public override EPBAppState StateType => EPBAppState.AvatarCreationMessageMenu;
    public override string TitleTextId => "";
    public override bool HasCommonBackground => false;
}

/// <summary>
/// Clothes for several parts share this screen, so it passes None and is not derived from
/// BodyPartAvatarCreationStep, whose StartState would set a single part.
/// </summary>
public sealed class FashionItemsAvatarCreationStep(DynamicFSM stateMachine, bool needBackButton, bool needStartOverButton, string nextButtonTextId) :
    AvatarCreationStep(stateMachine, EAvatarSkinBodyPart.None, needBackButton, needStartOverButton, nextButtonTextId)
{
    public override bool DisplayAvatar => true;
    public override EPBAppState StateType => EPBAppState.FashionItemsSelectionMenu;
    public override string TitleTextId => "AvatarCreationFashionTitle";
    public override bool HasCommonBackground => true;
}

public sealed class AttireAvatarCreationStep(DynamicFSM stateMachine, bool needBackButton, bool needStartOverButton, string nextButtonTextId) :
    AvatarCreationStep(stateMachine, EAvatarSkinBodyPart.None, needBackButton, needStartOverButton, nextButtonTextId)
{
    public override bool DisplayAvatar => true;
    public override EPBAppState StateType => EPBAppState.AttireSelectionMenu;
    public override string TitleTextId => "AvatarCreationAttireTitle";
    public override bool HasCommonBackground => true;
}

/// <summary>
/// Its screen, NameInputMenuState, can hold the player back: valid may come only after a request
/// has been answered, and error comes when the name is refused.
/// </summary>
public sealed class NameAvatarCreationStep(DynamicFSM stateMachine, bool needBackButton, bool needStartOverButton, string nextButtonTextId) :
    AvatarCreationStep(stateMachine, EAvatarSkinBodyPart.None, needBackButton, needStartOverButton, nextButtonTextId)
{
    public override bool DisplayAvatar => true;
    public override EPBAppState StateType => EPBAppState.NameInputMenu;
    public override string TitleTextId => "";
    public override bool HasCommonBackground => false;
}
