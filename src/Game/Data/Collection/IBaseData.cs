namespace PawBrawl.Data.Collection;

/// <summary>A record of the local collection. It is a value: to change what is kept, store it again.</summary>
public interface IBaseData
{
    string ID { get; set; }
}

/// <summary>A record that the services know better after the next start: it is never written.</summary>
public interface IRunData : IBaseData;

/// <summary>Something to catch creatures with.</summary>
public interface ICaptureNetData
{
    string DisplayName { get; set; }
}

/// <summary>Somebody who can fight in a card battle.</summary>
public interface IMonsterData
{
    string DisplayName { get; set; }
}
