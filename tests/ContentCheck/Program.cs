/*
 * Runs the content checker in a game loop without a window, prints each error and then a summary,
 * and exits with 1 if there were errors, otherwise with 0.
 */
using System.Reflection;
using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Programs;
using PawBrawl.Framework.Texts;

// Loads all content there is; ./test reads the last line.
using var loop = new GameLoop(new GameOptions { Headless = true, ContentFolder = ProgramOptions.FindContent() });
var assets = loop.Add(new Assets(loop.Options.ContentFolder, new ContentTypes(typeof(World).Assembly, Assembly.Load("PawBrawl.Game"))));
// Set before the check, so that texts in the interface are looked up while content loads.
loop.Add(new UserInterface()).Texts = Localization.GetLocalizedText;
var (errors, looked) = ContentChecker.Run(assets);
foreach (var error in errors) Console.WriteLine($"content/{error}");
Console.WriteLine($"Content checked: {string.Join(", ", looked)}.");
Console.WriteLine($"Total: {looked.Count}, Failed: {errors.Count}");
return errors.Count > 0 ? 1 : 0;
