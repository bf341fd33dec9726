using System.Runtime.Serialization;
using Newtonsoft.Json;
using PawBrawl.Backend.Requests;

namespace PawBrawl.Data.Saves;

/// <summary>A record that the backend keeps for the player as JSON. One written by an older program is upgraded once, right after it was read.</summary>
public abstract class EntityVersioningData : Entity
{
    protected EntityVersioningData() => DataVersion = CurrentDataVersion;
    protected EntityVersioningData(ID id) : base(id) => DataVersion = CurrentDataVersion;

    public int DataVersion { get; set; }

    /// <summary>What this program writes. Asked for inside the constructor: a constant.</summary>
    [JsonIgnore, SparrowIgnore] public abstract int CurrentDataVersion { get; }

    /// <summary>Upgrades what was read; <see cref="DataVersion"/> still tells from which version.</summary>
    protected abstract void OnVersionChanged();

    [OnDeserialized]
    internal void OnVersionedDeserialized(StreamingContext context)
    {
        if (DataVersion == CurrentDataVersion) return;
        TQLog.Warning($"{GetType().FullName} - Change of version detected.\nDeserialized version is {DataVersion}, new version should be {CurrentDataVersion}");
        OnVersionChanged();
        DataVersion = CurrentDataVersion;
    }
}
