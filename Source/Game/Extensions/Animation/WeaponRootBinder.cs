using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Hangs the root bone of a weapon into a slot of the figure, under the name by which the figure's clips move it. It does so
/// whenever it is enabled, each time with a new copy.
/// </summary>
public sealed class WeaponRootBinder : SceneComponent
{
    public Transform? weaponSlot;

    /// <summary>An object of the scene or a template.</summary>
    public GameObject? weaponModel;

    /// <summary>A path below the weapon, or the name of a bone at any depth.</summary>
    public string? weaponRootBoneName;
    public string? weaponAnimName;
    public bool instantiateIfPrefab = true;
    public bool snapLocalTRS = true;
    public bool alsoParentWholeWeaponUnderSlot;
    public bool logInfo = true;

    private GameObject? _weaponInstance;
    private Animator? m_Animator;

    /// <summary>The first descendant of that name; all below a child come before the next child.</summary>
    public static Transform? FindDeepByName(Transform root, string name)
    {
        foreach (Transform child in root)
        {
            if (child.Name == name)
                return child;
            if (FindDeepByName(child, name) is { } found)
                return found;
        }
        return null;
    }

    protected override void OnEnable()
    {
        if (weaponSlot == null || weaponModel == null)
        {
            if (logInfo)
                Log.Warning("WeaponRootBinder: weaponSlot 或 weaponModel 未设置。", this);
            return;
        }

        // A template is never taken apart: all who copy it later would miss its bones.
        _weaponInstance = instantiateIfPrefab || weaponModel.IsTemplate ? Instantiate(weaponModel) : weaponModel;
        Transform weapon = _weaponInstance.Transform;
        Transform rootBone = FindRootBone(weapon);
        if (alsoParentWholeWeaponUnderSlot && weapon != weaponSlot)
            weapon.SetParent(weaponSlot, worldPositionStays: false);
        Attach(rootBone, weaponSlot);

        m_Animator = GetComponent<Animator>();
        if (this.Lacks(m_Animator, "animator"))
            return;
        m_Animator.Rebind();
        m_Animator.Update(0);
    }

    private Transform FindRootBone(Transform weapon)
    {
        if (!string.IsNullOrEmpty(weaponRootBoneName) && (weapon.Find(weaponRootBoneName) ?? FindDeepByName(weapon, weaponRootBoneName)) is { } named)
            return named;

        List<SkinnedMeshRenderer> skins = [];
        weapon.GameObject.GetComponentsInChildren(skins, includeInactive: true);
        foreach (SkinnedMeshRenderer skin in skins)
        {
            if (skin.RootBone != null)
                return skin.RootBone;
        }

        if (logInfo)
            Log.Warning("WeaponRootBinder: 未找到根骨骼，使用 weaponModel 的 Transform。", this);
        return weapon;
    }

    private void Attach(Transform rootBone, Transform slot)
    {
        rootBone.SetParent(slot, worldPositionStays: false);
        rootBone.Name = weaponAnimName ?? "";
        if (snapLocalTRS)
        {
            rootBone.SetLocalPose(Vector3.Zero, Quaternion.Identity);
            rootBone.LocalScale = Vector3.One;
        }
        if (logInfo)
            Log.Info($"WeaponRootBinder: 已将 [{rootBone.Name}] 作为子级挂到插槽 [{slot.Name}] 下。", this);
    }
}
