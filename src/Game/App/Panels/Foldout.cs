using PawBrawl.Engine.Interface;

namespace PawBrawl.App.Panels;

/// <summary>A toggle that shows or hides what follows it.</summary>
public sealed class Foldout : Toggle;
