/*
 * Keeps one manager for each backend and gives it a query and a mutation context. Initialize
 * registers the manager, creates its contexts and then reports the login, at once if a player is
 * already signed in. The generic class below owns the contexts and drops them in Shutdown, so
 * Query and Mutation are null before and after that span.
 */
using PawBrawl.Backend.Client;
using PawBrawl.Backend.Hosted;

namespace PawBrawl.Online.Session;

/// <summary>The way to one of the game's own backends. There is one of each kind in a run.</summary>
public abstract class GraphQLManager : TQObject
{
    public const string c_Tag = "GraphQL";

    static readonly List<GraphQLManager> s_Instances = [];

    public override void Initialize()
    {
        base.Initialize();
        // Compares the exact type, so different backends stand side by side. A second manager of
        // the same type stays without contexts and hears of no login.
        if (s_Instances.Exists(manager => manager.GetType() == GetType()))
        {
            TQLog.Error("multiple instantiation of GraphQLManager");
            return;
        }
        s_Instances.Add(this);
        ClientPlayFabManager.LoginSuccess += OnLoginSuccess;
        // Before the login is reported, so that an override of OnLoginSuccess can already send
        // requests.
        CreateContexts();
        // The event for this session has passed, so the call makes up for it, with null as there
        // is no result.
        if (ClientPlayFabManager.IsLogged) OnLoginSuccess(null);
    }

    public override void Shutdown()
    {
        base.Shutdown();
        ClientPlayFabManager.LoginSuccess -= OnLoginSuccess;
    }

    /// <summary>
    /// Null until a manager of that type has been initialized.
    /// </summary>
    protected static T? Find<T>() where T : GraphQLManager => s_Instances.OfType<T>().FirstOrDefault();

    protected abstract void CreateContexts();

    /// <param name="success">None when the session was there before this manager.</param>
    protected virtual void OnLoginSuccess(LoginResult? success) { }
}

public abstract class GraphQLManager<TQueryContext, TMutationContext> : GraphQLManager
    where TQueryContext : GraphContext, new()
    where TMutationContext : GraphContext, new()
{
    protected TQueryContext? m_QueryContext;
    protected TMutationContext? m_MutationContext;

    public TQueryContext? Query => m_QueryContext;
    public TMutationContext? Mutation => m_MutationContext;

    public override void Shutdown()
    {
        base.Shutdown();
        (m_QueryContext, m_MutationContext) = (null, null);
    }

    protected override void CreateContexts()
    {
        (m_QueryContext, m_MutationContext) = (new(), new());
        // The tag is tested only here; switching it on later does not reach contexts that already
        // exist.
        if (TQLog.IsLogTypeEnabled(c_Tag)) m_QueryContext.OnLog = m_MutationContext.OnLog = OnLog;
    }

    static void OnLog(string log) => TQLog.Log(c_Tag, "GraphQLManager.OnLog - " + log);
}
