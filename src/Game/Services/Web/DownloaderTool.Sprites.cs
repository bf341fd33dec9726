using System.Collections;
using System.Security.Cryptography;
using System.Text;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Services.Web;

public static partial class DownloaderTool
{
    const int c_MaxImageResolutionSize = 1920;
    const string c_Png = ".png";

    /// <summary>Pictures by address; none for one that is on its way. Also the lock for all three tables.</summary>
    static readonly Dictionary<string, Sprite?> s_UrlToSprite = [];

    static readonly Dictionary<string, List<Action<Sprite>?>> s_UrlToSuccessActions = [];
    static readonly Dictionary<string, List<Action<string>?>> s_UrlToErrorActions = [];

    /// <summary>Held by the main thread while anyone waits for a picture.</summary>
    static Mutex? s_DownloadLocker;
    static bool s_IsLockerHeld;

    /// <summary>
    /// Gives a picture, from memory, disk or the web. Those who ask for the same one while it is on its way share the answer.
    /// </summary>
    /// <param name="forceRefresh">Forgets what is in memory.</param>
    public static void DownloadSprite(string url, bool forceRefresh, Action<Sprite>? onDownloadSuccessfull, Action<string>? onError, SaveMode saveMode = SaveMode.MemoryCache)
    {
        lock (s_UrlToSprite)
        {
            TakeLocker();
            var (successActions, errorActions) = RegisterToDownloadActions(url);
            if (forceRefresh) s_UrlToSprite.Remove(url);
            if (s_UrlToSprite.TryGetValue(url, out var known) && known == null)
            {
                successActions.Add(onDownloadSuccessfull);
                errorActions.Add(onError);
                return;
            }
            if (known != null || LoadSprite(out known, url))
            {
                if (successActions.Count == 0) Forget(url);
                onDownloadSuccessfull?.Invoke(known);
                return;
            }
            successActions.Add(onDownloadSuccessfull);
            errorActions.Add(onError);
            if (saveMode != SaveMode.None) s_UrlToSprite[url] = null;
        }
        Start(DownloadSpriteInternal(url, saveMode));
    }

    /// <summary>Downloads a picture and gives it as JPEG, scaled down until it fits.</summary>
    /// <param name="maxImgResolution">Pixels of the longer side.</param>
    public static void DownloadAndCompressImage(string path, Action<byte[]> done, Action<string>? error, int maxImgResolution = c_MaxImageResolutionSize) =>
        DownloadSprite(path, forceRefresh: true, sprite => done(ImageFile.EncodeJpeg(Fit(sprite.Texture!, maxImgResolution))), error, SaveMode.None);

    public static void ClearDownloadCache()
    {
        lock (s_UrlToSprite)
        {
            TakeLocker();
            s_UrlToSprite.Clear();
            s_UrlToSuccessActions.Clear();
            s_UrlToErrorActions.Clear();
            ReleaseLocker();
        }
    }

    /// <summary>The same picture if it is small enough.</summary>
    static Texture Fit(Texture picture, int most)
    {
        if (picture.Width <= most && picture.Height <= most) return picture;
        var shape = picture.Width / (float)picture.Height;
        return picture.Width < picture.Height
            ? ImageFile.Resize(picture, (int)MathF.Round(shape * most), most)
            : ImageFile.Resize(picture, most, (int)MathF.Round(most / shape));
    }

    static IEnumerator DownloadSpriteInternal(string url, SaveMode saveMode)
    {
        using var request = new WebRequest(url);
        yield return request.Send();
        var decoding = Task.Run(() => request.Error == null ? ImageFile.Decode(request.Data) : null);
        yield return decoding;

        if (decoding.Result is not { } picture)
        {
            Answer(url, s_UrlToErrorActions, request.Error ?? "The answer is no picture", () =>
            {
                if (s_UrlToSprite.GetValueOrDefault(url) == null) s_UrlToSprite.Remove(url);      // or the next request would be given nothing
            });
            yield break;
        }
        var sprite = new Sprite(url, picture);
        Answer(url, s_UrlToSuccessActions, sprite, () =>
        {
            if (saveMode != SaveMode.None) s_UrlToSprite[url] = sprite;
        });
        if (saveMode == SaveMode.TemporyCache) yield return Task.Run(() => SaveTexture(url, picture));
    }

    /// <summary>Nobody waits any more when the actions run: one of them may ask for the same picture again.</summary>
    static void Answer<T>(string url, Dictionary<string, List<Action<T>?>> actions, T answer, Action keep)
    {
        lock (s_UrlToSprite)
        {
            keep();
            var waiting = actions.GetValueOrDefault(url) ?? [];
            Forget(url);
            foreach (var action in waiting)
            {
                try { action?.Invoke(answer); }
                catch (Exception e) { TQLog.Error(e, url); }
            }
        }
    }

    static (List<Action<Sprite>?>, List<Action<string>?>) RegisterToDownloadActions(string url)
    {
        if (!s_UrlToSuccessActions.TryGetValue(url, out var success)) s_UrlToSuccessActions[url] = success = [];
        if (!s_UrlToErrorActions.TryGetValue(url, out var error)) s_UrlToErrorActions[url] = error = [];
        return (success, error);
    }

    static void Forget(string url)
    {
        s_UrlToSuccessActions.Remove(url);
        s_UrlToErrorActions.Remove(url);
        if (s_UrlToSuccessActions.Count == 0) ReleaseLocker();
    }

    static void TakeLocker()
    {
        if (s_IsLockerHeld) return;
        (s_DownloadLocker ??= new()).WaitOne();
        s_IsLockerHeld = true;
    }

    static void ReleaseLocker()
    {
        if (!s_IsLockerHeld) return;
        s_IsLockerHeld = false;
        s_DownloadLocker!.ReleaseMutex();
    }

    static bool LoadSprite([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out Sprite? sprite, string url)
    {
        sprite = null;
        try
        {
            var path = CachePath(url);
            if (File.Exists(path) && ImageFile.Decode(File.ReadAllBytes(path)) is { } picture) s_UrlToSprite[url] = sprite = new(url, picture);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { TQLog.Warning(e.Message); }
        return sprite != null;
    }

    /// <summary>Without room on the disk the picture is fetched again next time.</summary>
    static void SaveTexture(string url, Texture picture)
    {
        try { IO.SaveFile("", CachePath(url), Path.GetExtension(url) == c_Png ? ImageFile.EncodePng(picture) : ImageFile.EncodeJpeg(picture)); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { TQLog.Warning(e.Message); }
    }

    static string CachePath(string url) =>
        Path.Combine(Path.GetTempPath(), "PawBrawl", "Pictures", Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(url)).AsSpan(0, 16)));
}
