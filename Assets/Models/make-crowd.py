#!/usr/bin/env python3
"""Makes the villager with its baked animations, and the templates that use it. Run it after a change and commit what it writes.

Shaders/Crowds/bakedSkin.glsl and crowd.glsl say what the animation texture and the vertices hold.
"""
import importlib, json, math, os, random, sys

sys.dont_write_bytecode = True
models = importlib.import_module('make-models')

FPS, TEXTURE_SIZE, NODES = 30, 64, 10
BODY, LEFT_LEG, RIGHT_LEG, LEFT_ARM, RIGHT_ARM = range(5)
JOINTS = [(0, 0.3, 0), (-0.08, 0.3, 0), (0.08, 0.3, 0), (-0.2, 0.6, 0), (0.2, 0.6, 0)]
SHIRT, TROUSERS, HAT, BELT, NO_CLOTH = 0, 1, 2, 3, 5
WALK, STAND, CHEER = range(3)

# Shirt, trousers, hat, belt. None is in the colour of a team.
CLOTHES = [('#F2C14E', '#7A5236', '#F4F1E8', '#3A3D47'), ('#9B6FC4', '#4A3427', '#E8D5A3', '#F2C14E'), ('#F4F1E8', '#5D6B7A', '#9C6B43', '#83572F'),
           ('#E8913F', '#3A3D47', '#4A3427', '#F4F1E8'), ('#3FA796', '#6B5A48', '#F2C14E', '#4A3427'), ('#E79AB8', '#55506B', '#F4F1E8', '#7A5236')]


def villager():
    """The colours of the palette are for a villager on its own: a crowd gives the pieces of clothing others."""
    parts = []
    def part(bone, cloth=NO_CLOTH):
        parts.append((models.Shape(), bone, cloth))
        return parts[-1][0]
    for leg, arm, side in ((LEFT_LEG, LEFT_ARM, -1), (RIGHT_LEG, RIGHT_ARM, 1)):
        part(leg, TROUSERS).prism('bark', (side * 0.08, 0, 0), (0.08, 0.1), (0.08, 0.08), 0.32, 3, math.pi / 2)
        part(arm).prism('skin', (side * 0.22, 0.3, 0), (0.05, 0.05), (0.06, 0.06), 0.32, 3, math.pi / 2)
    part(BODY, SHIRT).prism('gold', (0, 0.33, 0), (0.18, 0.13), (0.16, 0.11), 0.31, 4)
    part(BODY, BELT).prism('dark', (0, 0.27, 0), (0.17, 0.12), (0.18, 0.13), 0.06, 4)
    part(BODY).prism('skin', (0, 0.64, 0.01), (0.11, 0.11), (0.14, 0.14), 0.2, 5, math.pi / 2)
    part(BODY, HAT).prism('white', (0, 0.82, -0.02), (0.18, 0.18), (0, 0), 0.16, 5, math.pi / 2)

    vertices = [(vertex, bone, cloth) for shape, bone, cloth in parts for _, vertex in models.corners(shape)]
    file = models.ModelFile()
    attributes = {**file.attributes([vertex for vertex, _, _ in vertices]),
                  'TEXCOORD_1': file.accessor([(bone, 1) for _, bone, _ in vertices]),  # the engine turns the second number round
                  'COLOR_0': file.accessor([(1, 1, 1, cloth / 5) for _, _, cloth in vertices])}
    file.write('villager', 'Materials/Villager', [0], [{'name': 'Villager', 'mesh': 0}],
               [{'name': 'Villager', 'primitives': [{'attributes': attributes, 'material': 0}]}])


def bone(joint, forward=0.0, outward=0.0, lift=0.0):
    """The rows of a matrix that swings about the joint, to the front and then to the right, and lifts all."""
    (s, c), (t, d) = (math.sin(forward), math.cos(forward)), (math.sin(outward), math.cos(outward))
    turn = [(d, -t * c, -t * s), (t, d * c, d * s), (0, -s, c)]
    return [(*row, joint[i] - sum(a * b for a, b in zip(row, joint)) + (lift if i == 1 else 0)) for i, row in enumerate(turn)]


def walk(phase):
    swing, lift = math.sin(phase), 0.025 * math.cos(2 * phase) - 0.02
    return [bone(joint, forward, outward, lift) for joint, forward, outward
            in zip(JOINTS, (0, 0.6 * swing, -0.6 * swing, -0.7 * swing, 0.7 * swing), (0.04 * swing, 0, 0, -0.12, 0.12))]


def stand(phase):
    sway, arms = 0.04 * math.sin(phase), 0.15 + 0.05 * math.cos(phase)
    return [bone(joint, 0, outward) for joint, outward in zip(JOINTS, (sway, 0, 0, -arms, arms))]


def cheer(phase):
    arms, lift = 2.45 + 0.35 * math.cos(phase), 0.14 * max(0.0, math.sin(phase))
    return [bone(joint, 0, outward, lift) for joint, outward in zip(JOINTS, (0, -lift, lift, -arms, arms))]


def bake():
    """Writes the texture and gives for each animation its name, first texel and seconds."""
    texels, table = [], []
    for pose, seconds in ((walk, 0.8), (stand, 2.0), (cheer, 0.6)):
        table.append((pose.__name__.capitalize(), [len(texels) % TEXTURE_SIZE, len(texels) // TEXTURE_SIZE], seconds))
        frames = round(seconds * FPS)
        for frame in range(frames):
            for row in (row for matrix in pose(2 * math.pi * frame / frames) for row in matrix):
                numbers = [round((value + 4) * 8192) for value in row]
                texels += [[n >> 8 for n in numbers], [n & 255 for n in numbers]]
    assert len(texels) <= TEXTURE_SIZE ** 2
    texels += [[0] * 4] * (TEXTURE_SIZE ** 2 - len(texels))
    rows = [sum(texels[y * TEXTURE_SIZE:(y + 1) * TEXTURE_SIZE], []) for y in reversed(range(TEXTURE_SIZE))]
    models.write_png(os.path.join(models.HERE, 'villager-animations.png'), TEXTURE_SIZE, TEXTURE_SIZE, rows, kind=6)
    return table


def figure(rng, stops, loop):
    """Stops are (x, z, heading, seconds, animation). Lights that are left empty stand for the scene's ambient light."""
    nodes = [{'traceNodePosition': [round(x, 2), 0, round(z, 2), round(heading, 2)], 'TraceNodeParm': [0, round(start, 2), 0, animation]}
             for x, z, heading, start, animation in stops]
    loop = round(loop, 2)
    return {'npcParm0': [loop, loop, round(rng.uniform(0, loop), 2), round(rng.random(), 2)], 'npcParm1': [rng.randrange(len(CLOTHES)), 0, 0, 0],
            'traceNodeDatas': nodes + [{}] * (NODES - len(nodes)), 'lightProbesData': [{}] * NODES}


def onlooker(rng, x, z):
    facing, quiet = (math.pi if z > 0 else 0) + rng.uniform(-0.4, 0.4), rng.uniform(2, 5)
    return figure(rng, [(x, z, facing + rng.uniform(-0.4, 0.4), 0, STAND), (x, z, facing, quiet, CHEER)], quiet + rng.uniform(1.5, 3))


def stroller(rng, left, right, z):
    """Goes up and down behind the others, and stops at each end to watch."""
    facing, way = math.pi if z > 0 else 0, (right - left) / rng.uniform(0.7, 0.9)
    return figure(rng, [(left, z, math.pi / 2, 0, WALK), (right, z, facing, way, CHEER),
                        (right, z, -math.pi / 2, way + 2.4, WALK), (left, z, facing, 2 * way + 2.4, STAND)], 2 * way + 5)


def write_template(name, template, long_list=None):
    """An item of the long list, if there is one, takes a line."""
    text = json.dumps(template, indent=2)
    if long_list:
        text = text.replace('"@"', ',\n        '.join(json.dumps(item, separators=(',', ':')) for item in long_list))
    with open(os.path.join(models.HERE, '..', 'Templates', name + '.template'), 'w') as file:
        file.write(f'// Written by Models/make-crowd.py.\n{text}\n')


def spectators(table):
    """Groups on both sides of the lane, between its trees. The places are the world's."""
    rng, figures = random.Random(7), []
    for left, right, z in ((-14, -7, 5.6), (13.5, 19.5, 5.2), (-18, -10, -4.4), (13, 17.5, -4.4)):
        count = round((right - left) / 0.95)
        figures += [onlooker(rng, left + (right - left) * (i + rng.uniform(0.2, 0.8)) / count, z + rng.uniform(-0.3, 0.3)) for i in range(count)]
        figures += [stroller(rng, left + rng.uniform(0, 1), right - rng.uniform(0, 1), z + math.copysign(back, z)) for back in (0.9, 1.5)]
    looks = {'mesh': 'Models/Villager#mesh/Villager', 'material': 'Materials/Crowd', 'TurnSpeed': 5,
             'gpuDrivenBoneCount': len(JOINTS), 'gpuDrivenAnimationTextureSize': TEXTURE_SIZE,
             'animationUVs': [[*first, seconds, i] for i, (_, first, seconds) in enumerate(table)],
             'clothColors': [{f'clothColor{i}': color for i, color in enumerate(group)} for group in CLOTHES]}
    write_template('spectators', {'name': 'Spectators', 'components': [
        {'class': 'GpuDrivenNpc', 'computeShader': 'Drovan/CrowdCulling', 'npcRenderData': looks, 'npcDatas': ['@']}]}, figures)


def single(table):
    """One villager as an ordinary object. It plays the animation whose number its parameter "Animation" (hash 1) has."""
    def to(number):
        return {'nextAnime': number, 'intConditions': [{'conditionName': 'Animation', 'compare': 'Equals', 'value': number}]}
    states = [{'stateID': i, 'index': i, 'name': name, 'uv': first, 'duration': seconds, 'isEntryState': i == WALK,
               'transitions': [to(other) for other in range(len(table)) if other != i]} for i, (name, first, seconds) in enumerate(table)]
    write_template('villager', {'name': 'Villager', 'components': [
        {'class': 'MeshFilter', 'SharedMesh': 'Models/Villager#mesh/Villager'},
        {'class': 'MeshRenderer', 'SharedMaterial': 'Materials/Villager'},
        {'class': 'GPUSkinAnimator', 'boneCount': len(JOINTS), 'textureSize': TEXTURE_SIZE,
         'parameters': [{'name': 'Animation', 'nameHash': 1, 'type': 'Int'}], 'states': ['@']}]}, states)


villager()
animations = bake()
spectators(animations)
single(animations)
models.write_png(os.path.join(models.HERE, '..', 'RenderPipeline', 'checker.png'), 16, 16,
                 [[255 if (x < 8) == (y < 8) else 190 for x in range(16) for _ in range(3)] for y in range(16)])
