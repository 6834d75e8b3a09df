/*
 * Sends the component calls of MethodSigCS as the script side would and checks the engine objects,
 * handles and twins that result. Register binds a component type, Add creates a component on the
 * shared _object, and Get looks one up; all three work with integer handles, where 0 means that
 * there is none. Handles and twins are numbered in the order in which they are made, so the
 * literal numbers in a test hold only for its exact order of calls. TakeCalls and TakeErrors hand
 * over what has gathered since they were last asked.
 */
using Engine;
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;

namespace Tests.Bindings;

public sealed class ComponentCallTests : ScriptTest
{
    /// <summary>Refuses to stand twice on one object.</summary>
    [SingleComponent]
    private sealed class Lonely : SceneComponent;

    private readonly GameObject _object;

    public ComponentCallTests() => _object = new GameObject("object");

    /// <summary>
    /// Returns the handle of the type, or 0 if the name does not fit the kind of name that the full
    /// flag announces. Each registration uses up a twin.
    /// </summary>
    private int Register(string name, bool full = false, bool destroyable = true) =>
        Call.To(MethodSigCS.Component_TypeBind).With(NewTwin()).With(full).With(name).With(destroyable).Send().Read<int>();

    private int Add(int type, Twin twin)
    {
        int owner = HandleOf(_object);
        return Call.To(MethodSigCS.Component_CreateAddWrap).With(twin).With(owner).With(type).Send().Read<int>();
    }

    /// <summary>
    /// Puts the answer into one string: the component's handle, its twin and the twin of its type.
    /// "4 t0 t3" is component 4, which has no twin yet, of the type with twin t3; "0 t0 t0" means
    /// nothing was found.
    /// </summary>
    private string Get(int type)
    {
        MessageReader answer = Call.To(MethodSigCS.Component_TryGet).With(HandleOf(_object)).With(type).Send();
        return $"{answer.Read<int>()} {answer.Read<Twin>()} {answer.Read<Twin>()}";
    }

    [Fact]
    public void Types_are_registered_by_short_or_full_name()
    {
        Assert.Equal(1, Register("Camera"));
        Assert.Equal(2, Register("Tulk.ActorMessageTracer", full: true));
        // A full name without the flag, and a short name with it, find no type and answer 0
        // without an error.
        Assert.Equal(0, Register("Tulk.ActorMessageTracer"));
        Assert.Equal(0, Register("Camera", full: true));
        Assert.Throws<InvalidOperationException>(() => Register("Camera"));
        Assert.Contains("ArgumentException", Assert.Single(TakeErrors()));
        // The refused registrations have used up no handle, so the next type gets 3.
        Assert.Equal(3, Register("Light"));
    }

    [Fact]
    public void A_component_is_added_switched_and_destroyed()
    {
        int camera = Add(Register("Camera"), NewTwin());
        Assert.True(Call.To(MethodSigCS.Component_GetIsEnable).With(camera).Send().Read<bool>());
        Call.To(MethodSigCS.Component_SetIsEnable).With(camera).With(false).Send();
        Assert.False(_object.GetComponent<Camera>()!.Enabled);

        // Drops the calls made so far, so that only those of the destruction are compared.
        TakeCalls();
        Call.To(MethodSigCS.Component_Destroy).With(camera).With(false).Send();
        // Arguments are evaluated from left to right: the type took t1 and the camera t2, so t2 is
        // the twin to be freed.
        Assert.Equal(["ObjectFreeNativePtr t2"], TakeCalls());
        Assert.Null(_object.GetComponent<Camera>());
    }

    [Fact]
    public void A_component_stays_when_its_type_or_the_call_says_so()
    {
        int light = Add(Register("Light"), NewTwin());
        int camera = Add(Register("Camera", destroyable: false), NewTwin());
        // The light stays because the call's last argument is true, the camera because its type
        // was registered as not destroyable.
        Call.To(MethodSigCS.Component_Destroy).With(light).With(true).Send();
        Call.To(MethodSigCS.ObjectFreeWrapper).With(camera).Send();
        Assert.NotNull(_object.GetComponent<Light>());
        Assert.NotNull(_object.GetComponent<Camera>());
    }

    [Fact]
    public void A_forgotten_handle_does_not_keep_what_was_destroyed()
    {
        int handle = AddAndDestroy(out WeakReference gone, out WeakReference its);
        MainLoop.RunFrame(0);
        // The first collection finds the dead objects and queues their finalizers; the second can
        // then reclaim what these had still kept alive.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.Equal((false, false), (gone.IsAlive, its.IsAlive));
        // The handle still leads to its wrapper, but the wrapper no longer holds a component. Only
        // freeing the handle removes the wrapper too.
        Assert.True(BindingObjectManager.Find<ComponentWrapper>(handle)!.component == null);
        Call.To(MethodSigCS.ObjectFreeWrapper).With(handle).Send();
        Assert.True(BindingObjectManager.Find<ComponentWrapper>(handle) == null);
    }

    /// <summary>Apart, so that no variable holds what it has made.</summary>
    private int AddAndDestroy(out WeakReference component, out WeakReference texture)
    {
        var image = new GameObject("image").AddComponent<Engine.UI.RawImage>()!;
        image.Texture = new Texture2D(4, 4);
        (component, texture) = (new WeakReference(image), new WeakReference(image.Texture));
        int handle = HandleOf(image);
        // The handle was taken before and is not freed here, so the caller gets one that outlives
        // its component.
        EngineObject.DestroyImmediate(image.GameObject);
        return handle;
    }

    [Fact]
    public void What_cannot_be_added_leaves_nothing()
    {
        int type = Register("Camera");
        Assert.Equal(0, Add(type, Twin.None));
        Assert.StartsWith("Failed to add component! System.NullReferenceException", Assert.Single(TakeErrors()));
        // Without a twin the call fails, and no camera may be left behind on the object.
        Assert.Null(_object.GetComponent<Camera>());
        // No type has handle 99. This is answered with 0 and no error, or the Assert.Single after
        // the two Lonely calls would find more than one.
        Assert.Equal(0, Add(99, NewTwin()));

        int lonely = HandleOf(typeof(Lonely));
        Assert.NotEqual(0, Add(lonely, NewTwin()));
        Assert.Equal(0, Add(lonely, NewTwin()));
        Assert.Contains("contains one already", Assert.Single(TakeErrors()));
        // The base type can be registered and searched for, but not added.
        Assert.Equal(0, Add(Register("Component"), NewTwin()));
        Assert.Single(TakeErrors());
    }

    [Fact]
    public void A_found_component_gets_its_twin_from_the_script()
    {
        _object.AddComponent<Light>();
        int any = Register("Component"); // t1
        HandleOf(_object); // t2
        int light = Register("Light"); // t3
        // A search by the base type finds the light, handle 4, and names the twin of its own type,
        // t3, instead of t1.
        Assert.Equal("4 t0 t3", Get(any));
        // Ties the new twin t4 to component 4, so the next lookup reports it in place of t0.
        Call.To(MethodSigCS.Component_CreateGetWrap).With(NewTwin()).With(4).Send();
        Assert.Equal("4 t4 t3", Get(light));
        Assert.Equal("0 t0 t0", Get(99));
        Assert.False(Call.To(MethodSigCS.GO_DuplicatesValidation).With(HandleOf(_object)).With(light).Send().Read<bool>());
    }

    [Fact]
    public void All_components_are_listed_but_the_systems_own()
    {
        int any = Register("Component"); // t1
        int camera = Register("Camera"); // t2
        HandleOf(_object); // t3
        // An object without added components lists nothing, though its Transform is there; asking
        // for that by its type also gives nothing, but logs an error.
        Assert.True(Call.To(MethodSigCS.Component_TryGetAll).With(HandleOf(_object)).With(any).Send().IsAtEnd);
        Assert.Equal("0 t0 t0", Get(any));
        Assert.Equal("0 t0 t0", Get(HandleOf(typeof(Transform))));
        Assert.Contains("did not have enabled API, type name is : Transform.", Assert.Single(TakeErrors()));

        _object.AddComponent<Light>();
        _object.AddComponent<Camera>();
        MessageReader all = Call.To(MethodSigCS.Component_TryGetAll).With(HandleOf(_object)).With(any).Send();
        List<string> found = [];
        while (!all.IsAtEnd)
            found.Add($"{all.Read<int>()} {all.Read<Twin>()} {all.Read<Twin>()}");
        // Handles 1 to 4 went to the two types, the object and the Transform type, so the
        // components get 5 and 6. Being listed gives them handles but no twins.
        Assert.Equal(["5 t0 t1", "6 t0 t2"], found); // nobody has registered lights: they count as components
        Assert.Equal("6 t0 t2", Get(camera));
    }

    [Fact]
    public void A_component_handed_over_brings_its_object_along()
    {
        var camera = _object.AddComponent<Camera>()!;
        var light = _object.AddComponent<Light>()!;
        Assert.Equal(0ul, light.ToNativePointer().pointer);
        // A component whose type was not registered gets a null pointer and an error, but no
        // exception.
        Assert.Equal(["native type missing :: Engine.Light"], TakeErrors());

        Register("Camera"); // t1
        camera.ToNativePointer();
        camera.ToNativePointer();
        // The camera takes handle 2 before its object takes 3, yet the object is allocated and
        // announced first, as the component's allocation needs its twin t2. The second request
        // sends nothing.
        Assert.Equal(["GOAlloc 3", "GODoEvent t2 0", "ComAlloc t1 t2 2"], TakeCalls());

        EngineObject.DestroyImmediate(camera);
        Assert.Equal(0ul, camera.ToNativePointer().pointer);
        Assert.Throws<InvalidOperationException>(() => Call.To(MethodSigCS.Component_GetIsEnable).With(2).Send().Read<bool>());
        Assert.Equal(["[Component_GetIsEnable] Component is null!"], TakeErrors());
    }

    [Fact]
    public void A_component_met_while_its_object_is_announced_has_one_twin()
    {
        Register("Camera"); // t1
        var camera = _object.AddComponent<Camera>()!;
        // Plays a script that, on hearing of the object, at once makes a twin for component 2, the
        // camera. ToNativePointer is still under way at that moment and has to take up this twin.
        Answer = call =>
        {
            if (call.Id == MethodSigScript.GODoEvent)
                Call.To(MethodSigCS.Component_CreateGetWrap).With(NewTwin()).With(2).Send();
            return AnswerWithTwin(call);
        };
        // The type has t1, the object t2 and the twin made in the answer t3. A ComAlloc call would
        // mean a second twin for the same camera.
        Assert.Equal(Harness.Twin.Number(3), new Twin((long)camera.ToNativePointer().pointer));
        Assert.DoesNotContain(TakeCalls(), call => call.StartsWith("ComAlloc"));
    }

    /// <summary>
    /// The first flag is the state of a new component, the second the state after setting the
    /// opposite. Kinds that can be switched change; a Rigidbody reads false, is set to true and
    /// still reads false, without an error.
    /// </summary>
    [Theory]
    [InlineData(typeof(MeshRenderer), true, false)]
    [InlineData(typeof(BoxCollider), true, false)]
    [InlineData(typeof(LODGroup), true, false)]
    [InlineData(typeof(ParticleSystem), true, false)]
    [InlineData(typeof(CanvasRenderer), false, true)]
    [InlineData(typeof(Rigidbody), false, false)]
    [InlineData(typeof(TextMesh), false, false)]
    [InlineData(typeof(MeshFilter), false, false)]
    public void Enabled_means_what_the_kind_understands(Type kind, bool atFirst, bool switched)
    {
        Component component = _object.AddComponent(kind)!;
        int handle = HandleOf(component);
        Assert.Equal(atFirst, Call.To(MethodSigCS.Component_GetIsEnable).With(handle).Send().Read<bool>());
        Call.To(MethodSigCS.Component_SetIsEnable).With(handle).With(!atFirst).Send();
        Assert.Equal(switched, Call.To(MethodSigCS.Component_GetIsEnable).With(handle).Send().Read<bool>());
    }
}
