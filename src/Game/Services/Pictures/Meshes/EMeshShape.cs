namespace PawBrawl.Services.Pictures;

/// <summary>What <see cref="MeshCreator"/> makes, for callers that let somebody choose. Waits for its first user.</summary>
public enum EMeshShape { Quad, Trapezium, Donut, CurvedTrapezium, Count }

/// <summary>What a mesh gets beside its vertices, each as a bit of a mask.</summary>
public enum EMeshData { Normal, Tangent }
