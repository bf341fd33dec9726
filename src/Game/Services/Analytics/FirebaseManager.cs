namespace PawBrawl.Services.Analytics;

/// <summary>The crash reporter. There is none for desktops, so it is ready at once.</summary>
public static class FirebaseManager
{
    /// <param name="done">Called whether it could start or not.</param>
    public static void InitializeFirebase(Action done) => done();
}
