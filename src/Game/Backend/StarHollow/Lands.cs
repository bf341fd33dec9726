/*
 * Holds the record of a land with the traits, props and buildings on it, and the enums they use.
 * LandData also works out its map cell from its id; that property is kept out of JSON and of
 * queries by its two attributes, since it is no field of the backend.
 */
using Newtonsoft.Json;
using PawBrawl.Backend.Requests;
using PawBrawl.Framework.HexGrid;

namespace Tarvo.Data.StarHollow;

/// <summary>A hexagon of the land map; its id is the cell's index.</summary>
public sealed class LandData : Entity
{
    /// <summary>
    /// Filled by the first successful read of H3Index. A null result is not remembered, so an id
    /// that names no cell is parsed again at each read.
    /// </summary>
    HexCell? m_H3Index;

    public LandData() { }

    public LandData(ID id) : base(id) { }

    public bool? Available { get; set; }
    public ID? Owner { get; set; }
    public ELandBiome? Biome { get; set; }
    public ELandRarity? Rarity { get; set; }
    public List<int>? Features { get; set; }
    public List<LandTraitRatingData>? TraitRatings { get; set; }
    public List<LandPropData>? Props { get; set; }
    public List<LandMegaPropData>? MegaProps { get; set; }
    public List<LandBuildingData>? Buildings { get; set; }

    /// <summary>The cell that the id names, parsed once; none for an id that names no cell.</summary>
    [JsonIgnore, SparrowIgnore] public HexCell? H3Index => m_H3Index ??= HexCell.Parse(Id);
}

public sealed class LandTraitRatingData
{
    public ELandTrait? Trait { get; set; }
    public int? Rating { get; set; }
}

public sealed class LandPropData
{
    public int? Pos { get; set; }
    public ELandTrait? Trait { get; set; }
    public int? Rating { get; set; }
}

public sealed class LandMegaPropData
{
    public int? Pos { get; set; }
    public ELandTrait? Trait { get; set; }
    public int? Rating { get; set; }
}

public sealed class LandBuildingData
{
    public int? Pos { get; set; }
    /// <summary>
    /// Not nullable, unlike the owner of a land: when the answer leaves it out, this is an ID whose
    /// Text is null.
    /// </summary>
    public ID Owner { get; set; }
    public ELandBuildingType? Type { get; set; }
}

public enum ELandBiome { SANDY, GRASSLAND, ROCKY, SNOWY, WATER, COUNT }

public enum ELandRarity { COMMON, RARE, EPIC, MYTHICAL, COUNT }

/// <summary>
/// New traits go before COUNT, which equals the number of names above it, here 17.
/// </summary>
public enum ELandTrait { LIVELY, OCEANIC, COMFY, COOL, SCENTED, COLORFUL, MINERAL, URBAN, OTHERWORLDLY, DARK, TALL, BREEZY, WATER, HOLLOW, DANGEROUS, PATTERNED, INDUSTRIAL, COUNT }

public enum ELandBuildingType { REST_AREA, GENERAL_STORE, EATERY, ARCADE, WORKPLACE, CORELINK_RESEARCH_LAB, CORELINK_BATTLE_GYM, COUNT }
