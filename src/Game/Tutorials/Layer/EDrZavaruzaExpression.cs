namespace PawBrawl.Tutorials.Layer;

/// <summary>How the doctor looks, each with a picture of that name. With None he is not there.</summary>
public enum EDrZavaruzaExpression { None = -1, Standard, Excited, Shocked, Cheeky, Proud, Count }
