using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Fighters;

namespace PawBrawl.Modes.CardBattle.FighterStates;

/// <summary>The boss gathers its strength. Enough damage meanwhile breaks it off.</summary>
public sealed class BossBattleChargingUltimateState(BattleController controller) : CharacterBattleState(ECharacterBattleState.ChargingUltimate, controller)
{
    const float c_MaxDamageBeforeFlinch = 100;

    float m_CurrentDamagesTaken;
    Routine? m_Charge;

    public override void Enter()
    {
        base.Enter();
        PlayAnim("ChargingUltimate");
        Character.OnTakeDamage += OnTakeDamage;
        m_Charge = After(((BossBattleRSD)Character.CharacterRSD).UltimateChargingTime, () => SetState(ECharacterBattleState.Ultimate));
    }

    public override void Exit()
    {
        m_CurrentDamagesTaken = 0;
        Character.OnTakeDamage -= OnTakeDamage;
        CoroutineManager.StopCoroutine(m_Charge);
        base.Exit();
    }

    void OnTakeDamage(float damage)
    {
        m_CurrentDamagesTaken += damage;
        if (m_CurrentDamagesTaken >= c_MaxDamageBeforeFlinch) Flinch();
    }

    void Flinch()
    {
        m_CurrentDamagesTaken = 0;
        CoroutineManager.StopCoroutine(m_Charge);
        SetState(ECharacterBattleState.Flinch);
    }
}
