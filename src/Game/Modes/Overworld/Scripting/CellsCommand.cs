using PawBrawl.Engine.Scripting;
using PawBrawl.Modes.Overworld.Lands;

namespace PawBrawl.Modes.Overworld.Scripting;

/// <summary>On the map: draws the true outlines of the cells around the ship, logs where the corners of its own are, or where the cells with five sides are.</summary>
sealed class CellsCommand : ScriptCommand
{
    const int c_Rings = 3;

    public override string Usage => "cells outlines|corners|pentagons";

    public override void Begin(string[] args)
    {
        if (OverworldManager.Instance.Live() is not { CurrentLocationLandIdx: { } here } map) throw new InvalidOperationException("The map is not open.");
        switch (args[0])
        {
            case "outlines": CellNotes.ShowWireframeOfSurroundingCells(map.GPS.LastLatitude, map.GPS.LastLongitude, here.Resolution, c_Rings); break;
            case "corners": CellNotes.LogCellPolygon(here); break;
            case "pentagons": CellNotes.PrintAllPentagons(here.Resolution); break;
            default: throw new FormatException($"'{args[0]}' is none of outlines, corners, pentagons.");
        }
    }
}
