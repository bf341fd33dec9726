namespace PawBrawl.Online.Boot;

/// <summary>Where the environment comes from: the services, the first reader of the settings, or a developer's choice.</summary>
public enum ERetrieveEnvironmentMode { Online, Default, Forced }
