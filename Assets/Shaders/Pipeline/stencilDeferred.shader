// Deferred lighting: one draw over the whole picture for each type of material, chosen by the stencil.
// The pipeline finds the passes by their places. It draws the four directional ones; the others hold their places.
@shader Drovan/StencilDeferred
@property float _StencilRef 0
@property float _StencilReadMask 0
@property float _StencilWriteMask 0
@property float _LitDirStencilRef 0
@property float _LitDirStencilReadMask 0
@property float _LitDirStencilWriteMask 0
@property float _SimpleLitDirStencilRef 0
@property float _SimpleLitDirStencilReadMask 0
@property float _SimpleLitDirStencilWriteMask 0
@property float _FoliageDirStencilRef 0
@property float _FoliageDirStencilReadMask 0
@property float _FoliageDirStencilWriteMask 0
@property float _ClearCoatDirStencilRef 0
@property float _ClearCoatDirStencilReadMask 0
@property float _ClearCoatDirStencilWriteMask 0
@property float _ClearStencilRef 0
@property float _ClearStencilReadMask 0
@property float _ClearStencilWriteMask 0

@pass "Stencil Volume"
@shared
#include "nothing.glsl"

@pass "Deferred Directional Light (Lit)"
@include Pipeline/stencilDeferred.states
@stencil ref=[_LitDirStencilRef] read=[_LitDirStencilReadMask] write=[_LitDirStencilWriteMask] compare=Equal
@shared
#include "stencilDeferred.glsl"

@pass "Deferred Directional Light (SimpleLit)"
@include Pipeline/stencilDeferred.states
@stencil ref=[_SimpleLitDirStencilRef] read=[_SimpleLitDirStencilReadMask] write=[_SimpleLitDirStencilWriteMask] compare=Equal
@shared
#define ONLY_SPREADS_LIGHT 1
#include "stencilDeferred.glsl"

@pass "Deferred Directional Light (Foliage)"
@include Pipeline/stencilDeferred.states
@stencil ref=[_FoliageDirStencilRef] read=[_FoliageDirStencilReadMask] write=[_FoliageDirStencilWriteMask] compare=Equal
@shared
#define USES_TRANSLUCENCY 1
#include "stencilDeferred.glsl"

@pass "Deferred Directional Light (ClearCoat)"
@include Pipeline/stencilDeferred.states
@stencil ref=[_ClearCoatDirStencilRef] read=[_ClearCoatDirStencilReadMask] write=[_ClearCoatDirStencilWriteMask] compare=Equal
@shared
#define USES_CLEAR_COAT 1
#include "stencilDeferred.glsl"

@pass ClearStencilPartial
@shared
#include "nothing.glsl"

@pass Fog
@shared
#include "nothing.glsl"

@pass SSAOOnly
@shared
#include "nothing.glsl"

@pass "Debug Light Count"
@shared
#include "nothing.glsl"
