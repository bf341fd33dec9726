using PawBrawl.Data.Skins;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Fighters.Skins;

namespace PawBrawl.Match.Photos;

public sealed partial class PhotoBooth
{
    const int c_FramesToSettle = 2, c_MostTries = 4;

    static readonly Queue<AvatarPhotoRequest> s_AvatarQueue = new();
    static bool s_IsProcessingQueue;

    /// <summary>At work for the request that is being served.</summary>
    static PhotoBooth? s_Booth;

    /// <summary>All requests were dropped without an answer.</summary>
    public static event Action? OnCleared;

    /// <summary>A portrait, taken after those that others have asked for before.</summary>
    /// <param name="skinConfig">None for an avatar dressed by chance.</param>
    /// <param name="onDone">Gets no picture when it could not be taken.</param>
    public static void CreateAvatarPhotoBooth(AvatarSkinConfigData? skinConfig, Action<Sprite?> onDone, EDebugSkinMode debugSkinMode = EDebugSkinMode.None)
    {
        s_AvatarQueue.Enqueue(new(skinConfig, debugSkinMode, onDone));
        ProcessQueue();
    }

    /// <summary>A portrait for each, in their order.</summary>
    public static void CreateAvatarsPhotoBooth(IReadOnlyList<AvatarSkinConfigData>? skinConfigs, Action<OrderedDictionary<AvatarSkinConfigData, Sprite?>> onDone,
        EDebugSkinMode debugSkinMode = EDebugSkinMode.None)
    {
        if (!skinConfigs.IsValid("CreateAvatarsPhotoBooth() - skinConfig")) return;
        var photos = new OrderedDictionary<AvatarSkinConfigData, Sprite?>();
        var wanted = skinConfigs.Distinct().ToList();
        TakeNext(0);

        void TakeNext(int i)
        {
            if (i == wanted.Count)
            {
                onDone(photos);
                return;
            }
            CreateAvatarPhotoBooth(wanted[i], photo =>
            {
                photos.Add(wanted[i], photo);
                CoroutineManager.DelayOneFrame(() => TakeNext(i + 1), mode: ECoroutinePersistanceMode.Persistent);
            }, debugSkinMode);
        }
    }

    /// <summary>Nobody who waits for a picture hears of it any more.</summary>
    public static void ClearAndInterruptPhotoBoothQueue()
    {
        s_AvatarQueue.Clear();
        CloseBooth();
        OnCleared?.Invoke();
    }

    static void ProcessQueue()
    {
        if (!s_IsProcessingQueue && s_AvatarQueue.TryDequeue(out var request)) Serve(request, 1);
    }

    static void Serve(AvatarPhotoRequest request, int attempt)
    {
        s_IsProcessingQueue = true;
        var booth = s_Booth = CreatePhotoBooth();
        if (booth != null) booth.m_OnLost = BeginAgain;
        if (booth == null || booth.LoadAvatar(request.SkinConfig, request.DebugSkinMode, _ => TakeSoon()) == null) Deliver(null);

        void TakeSoon() => CoroutineManager.DelayFrames(c_FramesToSettle, () =>
        {
            if (IsWanted()) booth!.TakePhoto(true, photo => { if (IsWanted()) Deliver(photo); });
        }, mode: ECoroutinePersistanceMode.Persistent);

        // It went with its scene. The next one must not be put into what is left of that.
        void BeginAgain()
        {
            if (ReferenceEquals(booth, s_Booth)) CoroutineManager.DelayOneFrame(() =>
            {
                if (!ReferenceEquals(booth, s_Booth)) return;
                if (attempt < c_MostTries) Serve(request, attempt + 1);
                else Deliver(null);
            }, mode: ECoroutinePersistanceMode.Persistent);
        }

        // The queue may have been cleared meanwhile, and another booth be at work.
        bool IsWanted() => booth != null && ReferenceEquals(booth, s_Booth);

        void Deliver(Sprite? photo)
        {
            CloseBooth();
            try { request.OnDone(photo); }
            catch (Exception e) { TQLog.Error(e); }
            ProcessQueue();
        }
    }

    static void CloseBooth()
    {
        if (s_Booth != null) s_Booth.Object.Destroy();
        s_Booth = null;
        s_IsProcessingQueue = false;
    }
}
