namespace PawBrawl.App.Screens;

/// <summary>What a state's interface does while another state covers it.</summary>
public enum EBackBehaviour
{
    Active,
    /// <summary>Stays visible but takes no input.</summary>
    Inactive,
    Hidden,
    /// <summary>Stays visible until the covering state has appeared, and is back before that one leaves.</summary>
    HiddenOnPostFade,
}
