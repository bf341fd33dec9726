namespace PawBrawl.Engine;

/// <summary>Components with a lower order get their fixed-step, frame and late hooks first. The rest keep the order in which they were enabled.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class UpdateOrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}
