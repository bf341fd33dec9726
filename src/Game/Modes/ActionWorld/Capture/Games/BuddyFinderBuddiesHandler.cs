using System.Numerics;
using PawBrawl.App.Timing;
using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Fighters;
using PawBrawl.UI.Motion;

namespace PawBrawl.Modes.ActionWorld.Capture.Games;

/// <summary>One of the crowd: it comes in from the left, bobs its way across and begins anew.</summary>
public sealed class BuddyFinderBuddiesHandler : TQBehaviour
{
    const string c_PathWhiteStarEffect = "Capture/TouchStarEffect", c_AnimationBuddyHit = "BuddyHit", c_AnimationBuddyMiss = "BuddyMiss";
    const float c_StarScale = 0.5f;

    BuddyFinderQTE m_Game = null!;
    Image m_UIBuddyImage = null!;
    Button m_UIButton = null!;
    float m_Speed;
    bool m_CanMove, m_BuddyShake;

    public EBuddy Specie { get; private set; } = EBuddy.None;

    /// <summary>It can be pressed.</summary>
    public bool CanMove => m_CanMove;

    /// <summary>One of those who are to be found.</summary>
    public bool IsGood => Specie == m_Game.GoodBudy;

    float SpriteSize => Get<Area>()!.Width;

    /// <summary>Called once, when it is in its place.</summary>
    public void Setup(BuddyFinderQTE game, EBuddy specie)
    {
        (m_Game, Specie) = (game, specie);
        m_UIBuddyImage.Sprite = BuddyResourcesHelper.GetBuddyZoomed(specie.ToString());
        // Whoever just misses another one has not chosen him.
        m_UIBuddyImage.CatchesOnlyPicture = !IsGood;
        ReplaceBuddy(xAxis: true);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_UIBuddyImage, "BuddySpriteUIImage");
        if (FindComponent(out m_UIButton, "BuddySpriteUIImage")) m_UIButton.Clicked += OnBuddyClicked;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_Game.Live() is not { IsRunning: true }) return;
        if (Object.LocalPosition.X > m_Game.RightBorder) ReplaceBuddy(xAxis: false);
        else MoveBuddyWithSinWave();
    }

    /// <param name="xAxis">Somewhere on its way already, so that not all come at once.</param>
    void ReplaceBuddy(bool xAxis)
    {
        var area = m_Game.PlayArea.Rect;
        (Object.LocalScale, m_CanMove, m_BuddyShake) = (Vector3.One, true, false);
        float left = area.X - SpriteSize, y = Lehmer.Range(area.Y + SpriteSize, area.Top - SpriteSize);
        Object.LocalPosition = new(xAxis ? left + Lehmer.Range(0, m_Game.RightBorder - left) : left, y, 0);
        m_Speed = Lehmer.Range(m_Game.SpeedMin, m_Game.SpeedMax);
    }

    void MoveBuddyWithSinWave()
    {
        float shake = m_BuddyShake ? m_Game.ShakeMultiply : 1, delta = TimeModule.UnscaledDeltaTime;
        float bob = m_Game.JumpAmplitude * shake * MathF.Sin(m_Game.JumpFrequency * shake * m_Game.SinWaveTheta);
        Object.LocalPosition += new Vector3(m_CanMove ? 1 : 0, bob, 0) * m_Speed * delta;
        m_Game.AdvanceSinWave();
    }

    void OnBuddyClicked()
    {
        if (!m_Game.IsRunning || !m_CanMove) return;
        m_CanMove = false;
        if (IsGood)
        {
            m_Game.Hit();
            CreateStarEffect();
            AnimActivator.PlayAnimations(Object, c_AnimationBuddyHit, mirrored: true, onEndAnimation: () => { if (m_Game.Live() is { IsRunning: true }) ReplaceBuddy(xAxis: false); });
            return;
        }
        m_BuddyShake = true;
        m_Game.Miss();
        AnimActivator.PlayAnimations(Object, c_AnimationBuddyMiss, mirrored: true, onEndAnimation: () => (m_BuddyShake, m_CanMove) = (false, true));
    }

    void CreateStarEffect()
    {
        if (m_Game.Capture.CreateFX(c_PathWhiteStarEffect, default) is not { } stars) return;
        stars.SetParent(Object.Parent!, keepWorld: false);
        (stars.LocalPosition, stars.LocalScale) = (Object.LocalPosition with { Z = 0 }, new(c_StarScale, c_StarScale, 1));
    }
}
