using System.Runtime.Serialization;
using Newtonsoft.Json;
using PawBrawl.Backend.Client;

namespace PawBrawl.Backend.Requests;

/// <summary>Keeps a record's member out of queries.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class SparrowIgnoreAttribute : Attribute;

/// <summary>
/// A record that the backend knows by an id. Read twice, it is one object, filled again in place; see
/// <see cref="EntityManager"/>.
/// </summary>
[JsonConverter(typeof(EntitySerializer))]
public class Entity : IDisposable
{
    public Entity() => UpdatedDate = DateTime.Now;

    public Entity(ID id) : this() => Id = id;

    /// <summary>Raised each time the record was read or changed by hand.</summary>
    public event Action<Entity>? OnUpdated;

    public virtual ID Id { get; set; }

    [JsonIgnore, SparrowIgnore] public DateTime? UpdatedDate { get; set; }

    public virtual void Dispose()
    {
        RemoveFromManager();
        OnUpdated = null;
    }

    public virtual void RegisterToManager() => EntityManager.Add(this);

    public virtual void RemoveFromManager() => EntityManager.Remove(this);

    public virtual void FireOnUpdated()
    {
        UpdatedDate = DateTime.Now;
        OnUpdated?.Invoke(this);
    }

    [OnDeserialized]
    internal void OnDeserializedMethod(StreamingContext context) => FireOnUpdated();
}
