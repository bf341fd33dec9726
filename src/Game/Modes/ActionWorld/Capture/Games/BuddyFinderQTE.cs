using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Motion;
using EFiringGesture = PawBrawl.Services.Input.Uninput.EFiringGesture;

namespace PawBrawl.Modes.ActionWorld.Capture.Games;

/// <summary>Find the wanted creature in a crowd that drifts by, several times. Whoever presses another one loses time.</summary>
public sealed class BuddyFinderQTE : QuickTimeEvent
{
    const float c_Upper = 0.9f, c_Lower = 0.2f, c_Variance = 0.3f;

    [Setting] Color m_UIPerfectColor = new(0.9622642f, 0.8334138f, 0.3313457f);
    [Setting] Color m_UIGoodColor = new(0, 0.9612422f, 1);
    [Setting] int m_MinimumGoodBuddies = 1;
    [Setting("JumpAmplitude")] float m_JumpAmplitude = 0.3f;
    [Setting("JumpFrequency")] float m_JumpFrequency = 0.25f;
    [Setting("ShakeMultiply")] int m_ShakeMultiply = 5;

    readonly List<BuddyFinderScore> m_BuddiesScores = [];
    readonly float m_SinWaveThetaStep = 32;
    SceneObject m_UIIntroTimer = null!, m_UIScoreBarLayout = null!, m_UIHorizontalLayout = null!, m_BuddyScore = null!, m_BuddySpriteUIPrefab = null!, m_UIQteStart = null!;
    Area m_UIBuddyIntroImage = null!, m_UIBuddiesBorderRight = null!;
    Image m_UITimeLeft = null!;
    ChainedAnimations? m_Animations;
    int m_BuddiesToFind;
    float m_PerfectTimer = 0.5f, m_MissTimeMalus = 0.5f;

    /// <summary>Who is to be found.</summary>
    public EBuddy GoodBudy { get; private set; } = EBuddy.None;
    public int BuddiesFound { get; private set; }

    /// <summary>The crowd moves and can be pressed.</summary>
    public bool IsRunning => IsStarted && !IsOver;

    /// <summary>Seconds.</summary>
    public float TimeLeft => MathF.Round(SessionTime - ProgressTime, 2);

    public Area PlayArea { get; private set; } = null!;

    /// <summary>In the play area, where whoever has crossed it begins anew.</summary>
    public float RightBorder => PlayArea.Object.ToLocal(m_UIBuddiesBorderRight.Object.Position).X;

    /// <summary>Units a second.</summary>
    public float SpeedMin { get; private set; } = 15;
    public float SpeedMax { get; private set; } = 30;
    public float JumpAmplitude => m_JumpAmplitude;
    public float JumpFrequency => m_JumpFrequency;
    public int ShakeMultiply => m_ShakeMultiply;

    /// <summary>Where the common wave is.</summary>
    public float SinWaveTheta { get; private set; }

    public void AdvanceSinWave() => SinWaveTheta += MathF.PI / m_SinWaveThetaStep;

    public override void StartEvent(EDifficultyQTE difficulty)
    {
        base.StartEvent(difficulty);
        (IsStarted, IsLooping) = (false, false);
        int at = (int)difficulty;
        GoodBudy = Capture.Buddy.BuddyType;
        (SessionTime, m_PerfectTimer, m_MissTimeMalus) = (Rules.BuddyFinder_SessionTimes[at], Rules.BuddyFinder_PerfectTimers[at], Rules.BuddyFinder_MalusTimer[at]);
        (SpeedMin, SpeedMax, m_BuddiesToFind) = (Rules.BuddyFinder_BuddiesSpeedMin[at], Rules.BuddyFinder_BuddiesSpeedMax[at], Rules.BuddyFinder_BuddiesToFind[at]);
        Capture.ShowBuddy(m_UIBuddyIntroImage);
        UpdateBuddiesBar();
        SpawnBuddies(SetBuddiesSpawn(Rules.BuddyFinder_BuddiesSpecies[at], Rules.BuddyFinder_BuddiesSpawns[at]));
        OnTimeOut += () => Play(EFmodEvent.Capture_QTE_QTETimeOut);
    }

    /// <summary>A wanted one was pressed.</summary>
    public void Hit()
    {
        Play(EFmodEvent.Capture_QTE_QTECorrectAnswer);
        var score = m_BuddiesScores[BuddiesFound++];
        score.TurnGrey();
        score.PlayChecked();
        if (BuddiesFound >= m_BuddiesToFind) GameOver(win: true, m_UITimeLeft.FillAmount > m_PerfectTimer);
    }

    /// <summary>Another one was pressed.</summary>
    public void Miss()
    {
        Play(EFmodEvent.Capture_QTE_QTEWrongAnswer);
        ProgressTime += m_MissTimeMalus;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_UIBuddyIntroImage, "BuddySpriteIntro");
        FindGameObject(out m_UIIntroTimer, "IntroTimer");
        FindGameObject(out m_UIScoreBarLayout, "ScoreBarLayout");
        FindGameObject(out m_UIHorizontalLayout, "ContentLayout");
        FindGameObject(out m_BuddyScore, "BuddyScore", setActive: false);
        FindGameObject(out m_BuddySpriteUIPrefab, "BuddySpriteUI", setActive: false);
        FindGameObject(out m_UIQteStart, "QteStart", setActive: false);
        FindComponent(out m_UIBuddiesBorderRight, "BuddiesBorderRight");
        FindComponent(out m_UITimeLeft, "TimeLeft");
        if (FindComponent<Area>(out var play, "Buddies")) PlayArea = play;
        m_UIScoreBarLayout.LocalScale = default;
        if (m_UIQteStart.Get<Text>() is { } start) start.Value = Localization.GetLocalizedText("QteStart");
    }

    protected override void UpdateEvent(float deltaTime)
    {
        base.UpdateEvent(deltaTime);
        m_UITimeLeft.FillAmount = 1 - ProgressTime / SessionTime;
        m_UITimeLeft.Color = m_UITimeLeft.FillAmount >= m_PerfectTimer ? m_UIPerfectColor : m_UIGoodColor;
    }

    /// <summary>Whatever the player does first begins the game.</summary>
    protected override void OnAction(EFiringGesture gesture)
    {
        if (!IsStarted) m_Animations!.StartAnimations();
    }

    void UpdateBuddiesBar()
    {
        m_Animations = new(Begin, new ChainedAnimationParameters(m_UIIntroTimer, "IntroTimerOut", () => m_UIScoreBarLayout.LocalScale = System.Numerics.Vector3.One));
        for (int i = 0; i < m_BuddiesToFind; i++)
        {
            var score = AddBuddyScore();
            m_Animations.AddAnimation(score.BuddySprite, "AnimBuddySprite", score.ShowBuddy);
        }
        m_Animations.AddAnimation(m_UIQteStart, "AnimGoText", () => Play(EFmodEvent.Capture_QTE_QTEStart));
    }

    void Begin()
    {
        IsStarted = true;
        m_UIQteStart.Live()?.SetActive(false);
    }

    BuddyFinderScore AddBuddyScore()
    {
        var place = m_BuddyScore.Copy(m_UIHorizontalLayout, keepName: true);
        place.SetActive(true);
        var score = place.Get<BuddyFinderScore>()!;
        Capture.ShowBuddy(score.BuddySprite.Get<Area>());
        m_BuddiesScores.Add(score);
        return score;
    }

    /// <summary>Who is in the crowd, the wanted ones mostly first.</summary>
    /// <param name="species">How many kinds of others.</param>
    /// <param name="spawns">How many in all, as far as there are kinds.</param>
    List<EBuddy> SetBuddiesSpawn(int species, int spawns)
    {
        var others = Enumerable.Range(0, (int)EBuddy.Count).Select(static i => (EBuddy)i).Where(buddy => buddy != GoodBudy).Take(species).Take(Math.Max(0, spawns - m_MinimumGoodBuddies));
        return new PreferedRandom<EBuddy>(c_Upper, c_Lower, c_Variance).RandomizePrefered([.. Enumerable.Repeat(GoodBudy, m_MinimumGoodBuddies)], [.. others]);
    }

    void SpawnBuddies(List<EBuddy> crowd)
    {
        foreach (var specie in crowd)
        {
            var buddy = m_BuddySpriteUIPrefab.Copy(PlayArea.Object, keepName: true);
            buddy.SetActive(true);
            buddy.Get<BuddyFinderBuddiesHandler>()!.Setup(this, specie);
        }
        // Nobody may stand in front of those who are wanted.
        foreach (var buddy in PlayArea.Object.GetAll<BuddyFinderBuddiesHandler>().FindAll(static buddy => buddy.IsGood)) buddy.Object.SiblingIndex = int.MaxValue;
    }
}
