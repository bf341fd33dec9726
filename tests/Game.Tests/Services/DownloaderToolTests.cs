/*
 * Checks downloads of text, JSON, files and pictures over real HTTP on this machine. Serve answers
 * in the background and picks the body by the last part of the address, while the test steps game
 * frames until the callbacks have come. Callbacks fill m_Answers, and Await waits for a total
 * number of them. m_Requests counts what reached the server and so shows whether a cache was used.
 */
using System.Net;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Services.Web;

namespace PawBrawl.Game.Tests.Services;

/// <summary>Against a small web server of this process.</summary>
public sealed class DownloaderToolTests : IDisposable
{
    readonly TestGame m_Game = new();
    readonly HttpListener m_Server;
    readonly string m_Url;
    readonly string m_Folder = Directory.CreateTempSubdirectory("downloads").FullName;
    readonly List<string> m_Answers = [];
    /// <summary>
    /// Raised by the server's task while the test runs, hence the Interlocked increment.
    /// </summary>
    int m_Requests;

    public DownloaderToolTests()
    {
        m_Server = WebServer.Start(out m_Url);
        _ = Serve();
    }

    public void Dispose()
    {
        // Closing the listener makes the waiting GetContextAsync throw, which is how Serve ends.
        m_Server.Close();
        m_Game.Dispose();
        Directory.Delete(m_Folder, recursive: true);
    }

    async Task Serve()
    {
        while (m_Server.IsListening)
        {
            HttpListenerContext context;
            try { context = await m_Server.GetContextAsync().ConfigureAwait(false); }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException) { return; }
            Interlocked.Increment(ref m_Requests);
            var name = Path.GetFileName(context.Request.Url!.LocalPath);
            byte[] body = name switch
            {
                "text" => "hello"u8.ToArray(),
                "json" => "\"quoted\""u8.ToArray(),
                "record" => "{\"name\":\"Ann\",\"age\":7}"u8.ToArray(),
                "tall.png" => ImageFile.EncodePng(new Texture(100, 300)),
                "cut" => "half"u8.ToArray(),
                _ => [],
            };
            // An unknown name has an empty body, and that is what turns the answer into a 404.
            if (body.Length == 0) context.Response.StatusCode = 404;
            // For "cut" 4 + 10 = 14 bytes are announced, but 4 are written before the connection
            // is aborted, so the client can tell that the file is incomplete.
            context.Response.ContentLength64 = body.Length + (name == "cut" ? 10 : 0);
            // A client that has gone away makes the writing throw; the loop goes on so that later
            // requests are still answered.
            try
            {
                context.Response.OutputStream.Write(body);
                if (name == "cut") context.Response.Abort();
                else context.Response.Close();
            }
            catch (HttpListenerException) { }
        }
    }

    /// <summary>
    /// Takes the number of answers since the start of the test, not the number still to come.
    /// </summary>
    void Await(int answers) => m_Game.Until(() => m_Answers.Count >= answers);

    sealed record Person(string Name, int Age);

    [Fact]
    public void Texts_and_JSON_arrive_and_every_failure_is_told()
    {
        void Got(string text) => m_Answers.Add(text);
        void Failed(string text) => m_Answers.Add("failed");
        // Each download is awaited before the next one starts, or the order of the answers would
        // depend on the network.
        DownloaderTool.DownloadText(m_Url + "text", Got, Failed);
        Await(1);
        DownloaderTool.DownloadJson(m_Url + "json", Got, Failed);
        Await(2);
        // DownloadJson hands over a JSON string without its quotes; an object is not a string and
        // counts as a failure.
        DownloaderTool.DownloadJson(m_Url + "record", Got, Failed);
        Await(3);
        DownloaderTool.DownloadText(m_Url + "missing", Got, Failed);
        Await(4);
        DownloaderTool.DownloadText("file:///etc/hostname", Got, Failed);
        Await(5);
        // The typed variant is a routine that must be started by hand. It matches the lower-case
        // names of the JSON to the members of Person.
        World.Routines.Start(DownloaderTool.DownloadJsonInternal<Person>(m_Url + "record", person => Got(person.ToString()), Failed));
        Await(6);
        Assert.Equal(["hello", "quoted", "failed", "failed", "failed", "Person { Name = Ann, Age = 7 }"], m_Answers);
    }

    [Theory]
    [InlineData("text", true, "hello", "done")]
    [InlineData("text", false, "old", "file validation failed")]
    [InlineData("missing", true, "old", "HTTP/1.1 404 Not Found")]
    [InlineData("cut", true, "old", null)]
    public void A_file_is_replaced_whole_or_not_at_all(string name, bool isValid, string content, string? answer)
    {
        var path = Path.Combine(m_Folder, "file");
        File.WriteAllText(path, "old");
        // The last argument judges the received file. When it refuses, or when the download fails,
        // the old content must stay.
        DownloaderTool.DownloadFile(m_Url + name, path, () => m_Answers.Add("done"), m_Answers.Add, _ => isValid);
        Await(1);
        Assert.Equal(content, File.ReadAllText(path));
        // No partial or temporary file may be left beside the target, whatever the outcome.
        Assert.Single(Directory.GetFiles(m_Folder));
        // Null means that the wording of the error is left open, as for the broken connection.
        if (answer != null) Assert.Equal(answer, m_Answers[0]);
    }

    [Fact]
    public void A_picture_is_fetched_once_for_all_who_ask_and_again_after_a_failure()
    {
        var sprites = new List<Sprite>();
        // The second request is made before the first is answered, and both share one download.
        // The third, further down, comes when the sprite is known: three callbacks, one sprite,
        // one request.
        for (var i = 0; i < 2; i++) DownloaderTool.DownloadSprite(m_Url + "tall.png", false, sprites.Add, null);
        m_Game.Until(() => sprites.Count == 2);
        DownloaderTool.DownloadSprite(m_Url + "tall.png", false, sprites.Add, null);
        Assert.Equal((3, 1, 1), (sprites.Count, sprites.Distinct().Count(), m_Requests));

        void Fail(string error)
        {
            m_Answers.Add(error);
            // Tries again from within the error callback, so the failed attempt must no longer
            // stand in the way by then. The count limits this to one more try.
            if (m_Answers.Count == 1) DownloaderTool.DownloadSprite(m_Url + "text", false, sprites.Add, Fail);
        }
        DownloaderTool.DownloadSprite(m_Url + "text", false, sprites.Add, Fail);
        Await(2);
        Assert.Equal(["The answer is no picture", "The answer is no picture"], m_Answers);

        byte[]? small = null;
        // The height of 300 is brought down to 150, and the width follows in proportion from 100
        // to 50.
        DownloaderTool.DownloadAndCompressImage(m_Url + "tall.png", bytes => small = bytes, null, 150);
        m_Game.Until(() => small != null);
        var picture = ImageFile.Decode(small!)!;
        Assert.Equal((50, 150), (picture.Width, picture.Height));
    }

    [Fact]
    public void A_picture_kept_on_disk_is_there_at_once()
    {
        Sprite? fetched = null;
        DownloaderTool.DownloadSprite(m_Url + "tall.png", false, sprite => fetched = sprite, null, SaveMode.TemporyCache);
        m_Game.Until(() => fetched != null);
        // The file may reach the disk later than the sprite reaches its callback, so this is tried
        // again in each step. Clearing the cache every time makes sure that a sprite held in
        // memory is not what answers.
        m_Game.Until(() =>
        {
            Sprite? kept = null;
            DownloaderTool.ClearDownloadCache();
            DownloaderTool.DownloadSprite(m_Url + "tall.png", false, sprite => kept = sprite, null, SaveMode.None);
            return kept is { Texture.Height: 300 };       // within the call: not from the web
        });
    }

    /// <summary>
    /// Upper or lower case does not matter, but a leading dot does, and a number or an unknown word
    /// gives null.
    /// </summary>
    [Theory]
    [InlineData("PNG", "image/png")]
    [InlineData("js", "application/x-javascript")]
    [InlineData(".png", null)]
    [InlineData("12", null)]
    [InlineData("nothing", null)]
    public void Extensions_have_their_type(string extension, string? type) => Assert.Equal(type, DownloaderTool.GetMimeTypeFromExtention(extension));
}
