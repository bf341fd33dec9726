using System.Text;
using PawBrawl.Engine.Sound;

namespace PawBrawl.Services.Audio;

/// <summary>Loads the sound bank of each package, if it has one. The master banks in Static come first.</summary>
public sealed class FmodAudioBankManager(
    string bankMaster = FmodAudioBankManager.c_DefaultMasterBank,
    string bankMasterStrings = FmodAudioBankManager.c_DefaultMasterBankString,
    string textAssetSubFolder = FmodAudioBankManager.c_DefaultBundleSubPath,
    EBundle masterBundle = EBundle.Static)
{
    const string c_DefaultMasterBank = "Master";
    const string c_DefaultMasterBankString = "Master.strings";
    const string c_DefaultBundleSubPath = "Sounds/";
    const string c_Channel = "FMOD";

    /// <summary>By name: packages are loaded by what they are and unloaded by what they are called.</summary>
    readonly HashSet<string> m_LoadedBundles = [];

    public void LoadBundleList(params object[] references)
    {
        foreach (var reference in references) LoadBundle(reference);
    }

    /// <summary>Does nothing for a package whose bank is loaded or has failed.</summary>
    public void LoadBundle(object reference)
    {
        string name = reference.ToString()!;
        if (!FmodAudioPlayer.IsInstanciated || m_LoadedBundles.Contains(name)) return;
        if (name == masterBundle.ToString())
        {
            LoadMasterBank();
            return;
        }
        try
        {
            if (AssetLoader.LoadAsset<TextAsset>(reference, textAssetSubFolder + name, logError: false) is not { } bank) return;

            SoundEngine.Current.LoadBank(name, bank.Text, record: false);
            m_LoadedBundles.Add(name);
            if (SoundEngine.Current.HasBank(name)) TQLog.Log(c_Channel, $"[TQ-FMOD] bank successfully loaded {name} ({Encoding.UTF8.GetByteCount(bank.Text)} bytes)");
            else TQLog.Error($"[TQ-FMOD] error loading bank {name} ");
        }
        catch (Exception e) { TQLog.Error($"[TQ-FMOD] error loading bank {e}"); }
    }

    /// <summary>Also makes the player's buses, whether the banks can be read or not. Banks that were not there are looked for again next time.</summary>
    public void LoadMasterBank()
    {
        try
        {
            foreach (var name in new[] { bankMaster, bankMasterStrings })
            {
                var bank = AssetLoader.LoadAsset<TextAsset>(masterBundle, textAssetSubFolder + name) ?? throw new FileNotFoundException(name);
                SoundEngine.Current.LoadBank(name, bank.Text, record: true);
            }
            m_LoadedBundles.Add(masterBundle.ToString());
        }
        catch (Exception e) { TQLog.Error($"[TQ-FMOD] error loading bank {e}"); }
        FmodAudioPlayer.Instance.Init();
    }

    /// <summary>The master banks stay.</summary>
    public void UnloadBundle(object reference)
    {
        string name = reference.ToString()!;
        if (name == masterBundle.ToString() || !m_LoadedBundles.Remove(name)) return;
        SoundEngine.Current.UnloadBank(name);
        TQLog.Log(c_Channel, $"[TQ-FMOD] Unload bank {name}");
    }
}
