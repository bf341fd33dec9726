namespace PawBrawl.Menus.Start;

/// <summary>The texts that a player agrees to.</summary>
public enum ETermsOfServiceType { EULA, PrivacyPolicy, PersonalDataProtectionAct }
