using System.Collections;
using System.ComponentModel;
using System.Text.Json;

namespace PawBrawl.Services.Web;

/// <summary>
/// Plain downloads: texts, JSON, files and pictures. They go on through scene changes, are not tried twice, and tell of every
/// failure through the caller's error action. Actions may be left out. Waits for its first user; the services are asked by
/// <c>GraphQLManagerPawBrawl</c> and <c>HostedClient</c>.
/// </summary>
public static partial class DownloaderTool
{
    static readonly JsonSerializerOptions s_Json = new(JsonSerializerDefaults.Web) { IncludeFields = true };

    public static void DownloadText(string url, Action<string>? onDownloaded, Action<string>? onError) =>
        Start(DownloadTextInternal(url, onDownloaded, onError));

    /// <summary>The answer is a JSON document that holds one text.</summary>
    public static void DownloadJson(string url, Action<string>? onDownloaded, Action<string>? onError) =>
        Start(DownloadJsonInternal(url, onDownloaded, onError));

    /// <summary>The steps of a download whose answer is read as a <typeparamref name="T"/>, for the routine manager.</summary>
    public static IEnumerator DownloadJsonInternal<T>(string url, Action<T>? onDownloaded, Action<string>? onError) =>
        DownloadTextInternal(url, text => onDownloaded?.Invoke(JsonSerializer.Deserialize<T>(text, s_Json)!), onError);

    /// <summary>Puts the answer in place of a file once it is whole and approved; until then the old file stays.</summary>
    /// <param name="fileValidation">Is given the answer as text.</param>
    public static void DownloadFile(string url, string outputPath, Action? onDownloaded, Action<string>? onError, Func<string, bool>? fileValidation = null) =>
        Start(DownloadFileInternal(url, outputPath, onDownloaded, onError, fileValidation));

    /// <param name="extension">Without its dot; capitals do not matter.</param>
    public static string? GetMimeTypeFromExtention(string? extension) =>
        extension?.ToLowerInvariant() is { } name && Enum.GetNames<MimeTypes>().Contains(name) ? GetMimeTypeTextFromEnum(Enum.Parse<MimeTypes>(name)) : null;

    public static string GetMimeTypeTextFromEnum(MimeTypes type)
    {
        var member = typeof(MimeTypes).GetField(type.ToString())!;
        return ((DescriptionAttribute)Attribute.GetCustomAttribute(member, typeof(DescriptionAttribute))!).Description;
    }

    static void Start(IEnumerator routine) => CoroutineManager.StartCoroutine(routine, mode: ECoroutinePersistanceMode.Persistent);

    static IEnumerator DownloadTextInternal(string url, Action<string>? onDownloaded, Action<string>? onError)
    {
        using var request = new WebRequest(url);
        yield return request.Send();
        if (request.Error != null)
        {
            onError?.Invoke(request.Error);
            yield break;
        }
        try { onDownloaded?.Invoke(request.Text); }
        catch (Exception e) { onError?.Invoke(e.Message); }
    }

    static IEnumerator DownloadFileInternal(string url, string outputPath, Action? onDownloaded, Action<string>? onError, Func<string, bool>? fileValidation)
    {
        var arriving = $"{outputPath}.{Guid.NewGuid()}.download";
        using var request = new WebRequest(url);
        var sending = SendInto(request, arriving);
        yield return sending;
        var error = sending.Result ?? Replace(arriving, outputPath, fileValidation);
        if (error == null) onDownloaded?.Invoke();
        else onError?.Invoke(error);
    }

    /// <summary>Gives what went wrong; then nothing is left of the file.</summary>
    static async Task<string?> SendInto(WebRequest request, string path)
    {
        string? error;
        try
        {
            await using (var file = File.Create(path)) await request.Send(file);
            error = request.Error;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { error = e.Message; }
        if (error != null) IO.DeleteFile(path);
        return error;
    }

    /// <summary>Gives what went wrong; the file that arrived is gone in any case.</summary>
    static string? Replace(string arriving, string outputPath, Func<string, bool>? fileValidation)
    {
        try
        {
            if (fileValidation?.Invoke(File.ReadAllText(arriving)) == false) return "file validation failed";
            File.Move(arriving, outputPath, overwrite: true);
            return null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { return e.Message; }
        finally { File.Delete(arriving); }
    }
}
