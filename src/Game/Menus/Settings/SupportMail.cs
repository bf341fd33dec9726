using System.Net;
using System.Runtime.InteropServices;
using PawBrawl.App.Boot;
using PawBrawl.Backend.Client;
using PawBrawl.Online.Session;
using PawBrawl.Services.Platform;

namespace PawBrawl.Menus.Settings;

/// <summary>Opens a letter to support that already says who asks, and on what machine.</summary>
public static class SupportMail
{
    const string c_Line = "\n________\n";

    static string Platform => OperatingSystem.IsMacOS() ? "MacOS User\n" : OperatingSystem.IsAndroid() ? "Android User\n" : OperatingSystem.IsIOS() ? "IOS User\n" : "";

    public static void Write() => Links.Open(Address(Localization.GetLocalizedText("SupportMail.Subject"), TQSettings.Instance.Live()?.SupportEmail ?? "", ClientPlayFabManager.PlayFabId, RuntimeInformation.OSArchitecture.ToString(), RuntimeInformation.OSDescription));

    public static string Address(string subject, string support, string playerId, string deviceModel, string deviceOS) =>
        $"mailto:{support}?subject={MakeEscapeURL(subject)}&body={MakeEscapeURL($"User ID : {playerId} (DO NOT REMOVE)\nVersion : {MobileMain.BundleVersion} {c_Line}{Platform}Device Model : {deviceModel}\nDevice OS : {deviceOS}{c_Line}")}";

    static string MakeEscapeURL(string text) => WebUtility.UrlEncode(text).Replace("+", "%20");
}
