/*
 * Tests how WeaponRootBinder hangs a weapon under a hand: which bone it picks, how the bone joins
 * the animation, and whether it uses the model itself or a copy. Figure builds the scene around
 * the settings a test passes in, and the binder does its work while that scene loads, so tests
 * read the result straight away. The chosen bone is found under "Hand" by the name "Weapon", which
 * the binder gives it.
 */
using System.Numerics;
using Engine;
using Game;
using Xunit;
using static Tests.SceneComponents.SceneFile;

namespace Tests.SceneComponents;

public sealed class WeaponBinderTests
{
    /// <summary>
    /// Grip and Trigger occur twice on purpose. The Trigger at 4 wins over the earlier but deeper
    /// one at 3, so the search goes level by level; of two Grips on one level the first wins. A
    /// name that is missing leads to the RootBone of a skin, where the renderer without one is
    /// passed over and the inactive one still counts.
    /// </summary>
    private static readonly (string, string) Gun = ("gun.template", """
        { "name": "Gun", "position": [1, 0, 0], "children": [
          { "name": "Frame", "children": [ { "name": "Grip", "position": [2, 0, 0], "children": [ { "name": "Trigger", "position": [3, 0, 0] } ] } ] },
          { "name": "Trigger", "position": [4, 0, 0] },
          { "name": "Stock", "children": [ { "name": "Grip", "position": [5, 0, 0] } ] },
          { "components": [ { "class": "SkinnedMeshRenderer" } ] },
          { "active": false, "components": [ { "class": "SkinnedMeshRenderer", "RootBone": "#skin" } ] },
          { "$id": "skin", "position": [6, 0, 0] } ] }
        """);

    private static readonly (string, string) Stick = ("stick.template", """{ "name": "Stick", "position": [7, 0, 0], "scale": [2, 2, 2] }""");

    /// <summary>Each bone is known by its own x.</summary>
    [Theory]
    [InlineData("gun", "Stock/Grip", 5, 0)]
    [InlineData("gun", "Grip", 2, 0)]
    [InlineData("gun", "Trigger", 4, 0)]
    [InlineData("gun", "Sight", 6, 0)]
    [InlineData("gun", "", 6, 0)]
    [InlineData("stick", "Grip", 7, 1)]
    public void The_root_bone_is_found_by_path_name_or_skin(string weapon, string boneName, float x, int warnings)
    {
        using SceneFile scene = Figure($""" "weaponModel": "{weapon}", "weaponRootBoneName": "{boneName}", "snapLocalTRS": false """);
        // With snapLocalTRS off the bone keeps its local position, which is what identifies it.
        // The stick has neither bone nor skin, so its own root at 7 is used, with a warning.
        Assert.Equal(x, Get<Transform>("Hand").Find("Weapon")!.LocalPosition.X);
        Assert.Equal(warnings, scene.Warnings.Length);
        Assert.Contains((LogLevel.Information, "WeaponRootBinder: 已将 [Weapon] 作为子级挂到插槽 [Hand] 下。"), scene.Log.Lines);
    }

    [Fact]
    public void The_clips_move_the_weapon_at_once_and_each_enabling_brings_a_new_one()
    {
        using SceneFile scene = Figure(""" "weaponModel": "stick", "logInfo": false """);
        Transform hand = Get<Transform>("Hand"), weapon = hand.GetChild(0);
        // The stick's position of 7 and scale of 2 are reset, and the clip's first key already
        // sets z to 0.5 before any frame has run. The clip's path "Hand/Weapon" exists only after
        // the binding, so the animator must find its targets anew.
        Assert.Equal((new Vector3(0, 0, 0.5f), Vector3.One), (weapon.LocalPosition, weapon.LocalScale));
        Animations.Puppet.Run(0.5f);
        // Halfway between the keys z is 1; the y of 1 comes from the hand.
        AssertNear(new Vector3(0, 1, 1), weapon.Position);

        Get<WeaponRootBinder>("Figure").Enabled = false;
        Get<WeaponRootBinder>("Figure").Enabled = true;
        // Disabling leaves the old weapon in place, so there are two now.
        Assert.Equal(2, hand.ChildCount);
        Assert.Empty(scene.Log.Lines);
    }

    [Theory]
    [InlineData("#held", true)]
    [InlineData("gun", false)]
    public void A_weapon_of_the_scene_can_be_used_itself_but_no_template(string model, bool isItself)
    {
        using SceneFile scene = Figure($""" "weaponModel": "{model}", "instantiateIfPrefab": false, "alsoParentWholeWeaponUnderSlot": true """);
        Transform hand = Get<Transform>("Hand"), original = Get<WeaponRootBinder>("Figure").weaponModel!.Transform;
        Assert.Equal((2, "Weapon"), (hand.ChildCount, hand.GetChild(1).Name));
        // The gun has six children and its bone is one of them. Used itself, it loses that bone to
        // the hand and keeps five; a template is copied even with instantiateIfPrefab off, and
        // keeps all six.
        Assert.Equal((isItself, isItself ? 5 : 6), (hand.GetChild(0) == original, original.ChildCount));
    }

    private static SceneFile Figure(string settings) => new($$"""
        { "$id": "held", "template": "gun" },
        { "name": "Figure", "components": [
          { "class": "WeaponRootBinder", "weaponSlot": "#hand", "weaponAnimName": "Weapon", {{settings}} },
          { "class": "Animator", "Controller": { "class": "AnimatorController", "Layers": [ { "States": [ { "Name": "Thrust", "Clip": {
            "class": "AnimationClip", "Curves": [ { "Path": "Hand/Weapon", "Property": "LocalPosition.Z",
              "Keys": [ { "Time": 0, "Value": 0.5 }, { "Time": 1, "Value": 1.5 } ] } ] } } ] } ] } } ],
          "children": [ { "name": "Hand", "$id": "hand", "position": [0, 1, 0] } ] }
        """, Gun, Stick);
}
