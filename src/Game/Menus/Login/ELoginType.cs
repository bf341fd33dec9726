namespace PawBrawl.Menus.Login;

/// <summary>What the login screens are for: to play as an account, or to give a guest's game to one.</summary>
public enum ELoginType { Normal, AccountBinding }
