using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Content;

namespace PawBrawl.LocalServices;

/// <param name="Environment">Names the settings that this build of the game uses.</param>
sealed record BuildVersion(string Id, int Version, string Environment);

/// <summary>What anybody may ask, signed in or not.</summary>
sealed class GeneralOperations(Build[] builds, string? environment)
{
    public void AddTo(Operations api)
    {
        AddGreetings(api);
        api.Open("version", _ => new(typeof(GeneralOperations).Assembly.GetName().Version!.ToString(3)));
        api.Open("getBuildVersion", arguments => new(builds.FirstOrDefault(build => build.Version == arguments.Int("version")) is { } build
            ? new BuildVersion($"build-{build.Version}", build.Version, environment ?? build.Environment)
            : null));
    }

    /// <summary>To see whether a server is there.</summary>
    public static void AddGreetings(Operations api)
    {
        api.Open("hello", arguments => new($"Hello {arguments.OptionalText("arg") ?? "there"}"));
        api.Open("helloNonNull", arguments => new(arguments.Texts("arg").Select(name => $"Hello {name}").ToList()));
    }
}
