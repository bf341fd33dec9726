using Newtonsoft.Json;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Saves;

namespace PawBrawl.Data.Loadouts;

/// <summary>What the services keep for the player under a key of its own.</summary>
[JsonConverter(typeof(ReadAnew))]
public abstract class PlayFabData() : EntityVersioningData(new ID(Guid.NewGuid().ToString()));
