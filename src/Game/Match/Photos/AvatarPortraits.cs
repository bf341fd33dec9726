using System.Diagnostics.CodeAnalysis;
using PawBrawl.Backend.Client;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Match.Photos;

/// <summary>Portraits of other players for lists: each look is photographed once, and only while somebody still waits for it.</summary>
public static class AvatarPortraits
{
    /// <summary>A picture takes a quarter of a megabyte.</summary>
    const int c_MostKept = 200;

    const float c_Face = 0.695f;

    static readonly OrderedDictionary<string, Sprite> s_Taken = [];
    static readonly List<(string Look, Component Owner, Action<Sprite> OnDone)> s_Waiting = [];
    static bool s_IsTaking;

    /// <param name="skin">From a profile; none for who has not chosen yet and looks like everybody.</param>
    /// <param name="owner">Whoever shows it. Nothing is called back once it is gone.</param>
    /// <param name="onDone">Called at once when the picture exists, and never when it cannot be taken.</param>
    public static void Ask(JSONObject? skin, Component owner, Action<Sprite> onDone)
    {
        string look = skin?.ToString() ?? "";
        if (s_Taken.TryGetValue(look, out var photo))
        {
            onDone(photo);
            return;
        }
        s_Waiting.Add((look, owner, onDone));
        if (s_IsTaking) return;
        s_IsTaking = true;
        // Whoever asks makes his card in this frame.
        TakeSoon();
    }

    /// <summary>The part of a portrait for small frames: in the whole of it they show mostly hair.</summary>
    [return: NotNullIfNotNull(nameof(portrait))]
    public static Sprite? Face(Sprite? portrait)
    {
        if (portrait?.Texture is not { } texture) return portrait;
        var all = portrait.Part;
        return new(portrait.Name, texture, new Rect(all.X + 0.12f * all.Width, all.Y, c_Face * all.Width, c_Face * all.Height));
    }

    static void TakeNext()
    {
        s_Waiting.RemoveAll(static request => !request.Owner);
        s_IsTaking = s_Waiting.Count > 0;
        if (!s_IsTaking) return;
        string look = s_Waiting[0].Look;
        PhotoBooth.OnCleared += GoOn;
        PhotoBooth.CreateAvatarPhotoBooth(look.Length > 0 ? new AvatarSkinConfigData(look) : AvatarSkinConfigData.GenerateDefaultSkin(), photo =>
        {
            Deliver(look, photo);
            GoOn();
        });
    }

    static void GoOn()
    {
        PhotoBooth.OnCleared -= GoOn;
        TakeSoon();
    }

    static void TakeSoon() => CoroutineManager.DelayOneFrame(TakeNext, mode: ECoroutinePersistanceMode.Persistent);

    static void Deliver(string look, Sprite? photo)
    {
        var served = s_Waiting.FindAll(request => request.Look == look);
        s_Waiting.RemoveAll(request => request.Look == look);
        if (photo == null) return;
        if (s_Taken.Count >= c_MostKept) s_Taken.RemoveAt(0);
        s_Taken[look] = photo;
        foreach (var (_, owner, onDone) in served)
            if (owner) onDone(photo);
    }
}
