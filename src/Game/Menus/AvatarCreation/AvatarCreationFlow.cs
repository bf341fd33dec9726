using PawBrawl.Data.Skins;
using PawBrawl.Engine.Content;

namespace PawBrawl.Menus.AvatarCreation;

/// <summary>The steps on the way to an avatar, in order: a file of "Static/AvatarCreation".</summary>
public sealed class AvatarCreationFlow : DataAsset
{
    public List<AvatarCreationStepSettings> Steps { get; set; } = [];
}

public enum EAvatarCreationStep
{
    ZavaruzaSpeech, BodyPartItem, BodyPartColor, FashionItems, Attire, Message, Name,
}

[Settings]
public sealed class AvatarCreationStepSettings
{
    public EAvatarCreationStep Kind { get; set; }

    /// <summary>For steps about one part of the body.</summary>
    public EAvatarSkinBodyPart Part { get; set; }

    /// <summary>Whether it offers the way back.</summary>
    public bool Back { get; set; } = true;

    /// <summary>Whether it offers to begin anew.</summary>
    public bool StartOver { get; set; }

    /// <summary>The id of the words on the button that leads on.</summary>
    public string Next { get; set; } = "AvatarCreationNextButton";

    public AvatarCreationStep Open(DynamicFSM stateMachine) => Kind switch
    {
        EAvatarCreationStep.ZavaruzaSpeech => new ZavaruzaSpeechAvatarCreationStep(stateMachine, Back, StartOver, Next),
        EAvatarCreationStep.BodyPartItem => new BodyPartItemAvatarCreationStep(stateMachine, Part, Back, StartOver, Next),
        EAvatarCreationStep.BodyPartColor => new BodyPartColorAvatarCreationStep(stateMachine, Part, Back, StartOver, Next),
        EAvatarCreationStep.FashionItems => new FashionItemsAvatarCreationStep(stateMachine, Back, StartOver, Next),
        EAvatarCreationStep.Attire => new AttireAvatarCreationStep(stateMachine, Back, StartOver, Next),
        EAvatarCreationStep.Message => new MessageAvatarCreationStep(stateMachine, Back, StartOver, Next),
        EAvatarCreationStep.Name => new NameAvatarCreationStep(stateMachine, Back, StartOver, Next),
        _ => throw new InvalidOperationException($"There is no step '{Kind}'."),
    };
}
