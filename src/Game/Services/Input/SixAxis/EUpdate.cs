namespace PawBrawl.Services.Input.SixAxis;

/// <summary>When something is worked out: each frame, after all that moves in a frame, or each step of the physics.</summary>
public enum EUpdate { Update, LateUpdate, FixedUpdate }
