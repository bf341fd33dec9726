using System.Globalization;
using PawBrawl.Engine.Scripting;
using PawBrawl.Services.Platform;

namespace PawBrawl.Modes.Overworld.Scripting;

/// <summary>Plays a device that knows its place or its heading, and a player who answers whether the game may know it too.</summary>
sealed class DeviceCommand : ScriptCommand
{
    public override string Usage => "device at LATITUDE LONGITUDE|faces DEGREES|allows|refuses [forever]";

    public override void Begin(string[] args)
    {
        DeviceLocation.IsThere = true;
        switch (args[0])
        {
            case "at": DeviceLocation.LastReading = (Degrees(args[1]), Degrees(args[2])); break;
            case "faces": DeviceLocation.TrueHeading = (float)Degrees(args[1]); break;
            case "allows": (DeviceLocation.Permission, DeviceLocation.IsEnabled) = (EPermission.Granted, true); break;
            case "refuses": (DeviceLocation.Permission, DeviceLocation.IsEnabled) = (args.Length > 1 ? EPermission.DeniedForGood : EPermission.Denied, false); break;
            default: throw new FormatException($"'{args[0]}' is none of at, faces, allows, refuses.");
        }
    }

    static double Degrees(string text) => double.Parse(text, CultureInfo.InvariantCulture);
}
