/*
 * Compiles small sources in memory, runs NetworkGenerator over them and reads the schema hash that
 * it writes into the assembly. The theories replace a piece of c_Doors and compare the new hash
 * with s_Hash, that of the unchanged text: edits that alter the exchanged data or calls must
 * change it, edits of purely local code must not. The last test varies paths, order and referenced
 * assemblies instead. All of them go through Generate, which fails if the generator reports
 * anything.
 */
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using PawBrawl.Netplay.Generator;

namespace PawBrawl.Netplay.Tests;

/// <summary>Programs that would not understand each other must have different hashes; what nobody else notices must not change them.</summary>
public sealed class SchemaTests
{
    /// <summary>
    /// The tests edit this by plain text replacement, so the pieces named in their InlineData have
    /// to occur here letter for letter. Replace changes every occurrence: "int times" stands in
    /// both RPC_Knock and ReceiveKnock, and both must change together to keep matching.
    /// </summary>
    const string c_Doors = """
        using System;
        using PawBrawl.Netplay;
        using PawBrawl.Netplay.Replication;
        public enum EMood { Calm, Angry }
        public enum ELock { Open, Shut }
        public partial class Door : NetworkBehaviour
        {
            [Networked(Changed = nameof(Creak))] public partial float Width { get; set; }
            [Networked] public partial EMood Mood { get; set; }
            [Networked] public partial NetworkMap<int, EMood> Guests { get; }
            [Networked(Cap = 2)] public partial NetworkList<Key> Keys { get; }
            [Rpc(ENetworkRole.All, ENetworkRole.All)] public partial void RPC_Knock(int times);
            void ReceiveKnock(int times) => Width = times;
            void Creak() { }
        }
        public readonly record struct Key(ELock Lock) : INetworkStruct<Key>
        {
            public const int WordCount = 1;
            public static Key Unpack(ReadOnlySpan<int> words) => new((ELock)words[0]);
            public void Pack(Span<int> words) => words[0] = (int)Lock;
        }
        [NetworkInput] public readonly record struct Keys(bool Jump) : INetworkInput<Keys>
        {
            public uint Pack() => Jump ? 1u : 0;
            public static Keys Unpack(uint packed) => new(packed == 1);
        }
        """;

    const string c_Windows = "using PawBrawl.Netplay; public partial class Window : NetworkBehaviour { [Networked] public partial int Panes { get; set; } }";

    /// <summary>
    /// The runtime's list of assembly paths for this test process. It supplies the base library and
    /// the netplay assembly that the sources above refer to.
    /// </summary>
    static readonly MetadataReference[] s_Libraries =
        [.. ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator).Select(static path => MetadataReference.CreateFromFile(path))];

    /// <summary>
    /// Must stay below s_Libraries: static fields are initialized in textual order, and HashOf
    /// already needs the references.
    /// </summary>
    static readonly string s_Hash = HashOf(c_Doors);

    /// <summary>
    /// Besides names, types and options this covers what is reached indirectly: the numbering of
    /// enum values, including ELock, which is used only inside Key, and the bodies of the Pack
    /// methods, since they decide what the words mean.
    /// </summary>
    [Theory]
    [InlineData("Width", "Breadth")]
    [InlineData("partial float Width", "partial int Width")]
    [InlineData("Networked(Changed = nameof(Creak))", "Networked(Changed = nameof(Creak), Step = 0.01f)")]
    [InlineData("Networked(Cap = 2)", "Networked(Cap = 3)")]
    [InlineData("[Networked] public partial EMood Mood { get; set; }", "")]
    [InlineData("Calm, Angry", "Angry, Calm")]
    [InlineData("Calm, Angry", "Calm, Bored, Angry")]
    [InlineData("Open, Shut", "Open, Ajar, Shut")]
    [InlineData("words[0] = (int)Lock", "words[0] = -(int)Lock")]
    [InlineData("Jump ? 1u : 0", "Jump ? 2u : 0")]
    [InlineData("int times", "float times")]
    [InlineData("Rpc(ENetworkRole.All, ENetworkRole.All)", "Rpc(ENetworkRole.All, ENetworkRole.StateAuthority)")]
    [InlineData("Rpc(ENetworkRole.All, ENetworkRole.All)", "Rpc(ENetworkRole.All, ENetworkRole.All, OnTick = true)")]
    public void What_others_would_misunderstand_changes_it(string text, string other)
    {
        Assert.Contains(text, c_Doors);
        Assert.NotEqual(s_Hash, HashOf(c_Doors.Replace(text, other)));
    }

    /// <summary>
    /// Line ends, method bodies such as Creak's, change hooks, and spaces or comments even within
    /// Pack, whose code otherwise counts.
    /// </summary>
    [Theory]
    [InlineData("\n", "\r\n")]
    [InlineData("void Creak() { }", "int m_Creaks; void Creak() => m_Creaks++; // louder")]
    [InlineData("Networked(Changed = nameof(Creak))", "Networked")]
    [InlineData("=> words[0] =", "=>  words[0] /* the only one */ =")]
    public void What_stays_on_this_peer_does_not(string text, string other)
    {
        // Without this check a piece that no longer occurs would leave the source unchanged, and
        // the equality below would hold for nothing.
        Assert.Contains(text, c_Doors);
        Assert.Equal(s_Hash, HashOf(c_Doors.Replace(text, other)));
    }

    [Fact]
    public void It_is_the_same_wherever_the_sources_lie_and_covers_the_assemblies_below()
    {
        string both = HashOf(c_Doors, c_Windows);
        // The same two sources in another folder, under other names and in reverse order.
        Assert.Equal(both, Generate([("Z:/doors/b.cs", c_Windows), ("Z:/doors/a.cs", c_Doors)]).Hash);
        Assert.NotEqual(both, s_Hash);

        var (below, changed) = (Generate([("a.cs", c_Windows)]).Compilation, Generate([("a.cs", c_Windows.Replace("Panes", "Panels"))]).Compilation);
        // Compiles the same doors over three libraries: the first twice, to show that the result
        // repeats, then one with a renamed property.
        var above = new[] { below, below, changed }.Select(static library => Generate([("a.cs", c_Doors)], library.ToMetadataReference()).Hash).ToArray();
        Assert.Equal(above[0], above[1]);
        // Skipping the duplicate leaves three hashes that must all differ: over Panes, over
        // Panels, and with no library below.
        Assert.Equal(3, above.Skip(1).Append(s_Hash).Distinct().Count());
    }

    static string HashOf(params string[] sources) => Generate([.. sources.Select(static (text, i) => ($"{i}.cs", text))]).Hash;

    static (string Hash, Compilation Compilation) Generate((string Path, string Text)[] sources, params MetadataReference[] below)
    {
        var compilation = CSharpCompilation.Create("Doors", sources.Select(static s => CSharpSyntaxTree.ParseText(s.Text, path: s.Path)), [.. s_Libraries, .. below], new(OutputKind.DynamicallyLinkedLibrary));
        // The generator's own diagnostics arrive in faults, and the compilation with the generated
        // code in built.
        CSharpGeneratorDriver.Create(new NetworkGenerator()).RunGeneratorsAndUpdateCompilation(compilation, out var built, out var faults);
        Assert.Empty(faults);
        // Single also demands that exactly one such attribute is written. Its first argument is
        // the hash.
        var schema = built.Assembly.GetAttributes().Single(static a => a.AttributeClass?.Name == nameof(NetworkSchemaAttribute));
        return ((string)schema.ConstructorArguments[0].Value!, built);
    }
}
