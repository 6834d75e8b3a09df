#!/usr/bin/env python3
"""Makes the game's models (*.glb) and palettes (*.png) beside this file. Run it after a change and commit what it writes.

All models are flat-shaded and share one texture of plain colours: a triangle's texture coordinates name its colour. What
belongs to a team is written once for each, with the team's material. The hero and the soldiers are skins over bones, with
their clips; when these loop and what is heard in them stands in ../Animation.
"""
import json, math, os, random, re, struct, zlib

HERE = os.path.dirname(os.path.abspath(__file__))
CELLS = 8  # colours in a row and column of the palette
CELL_PIXELS = 4

COLORS = {
    'grass': '6fa84f', 'grass2': '7db65a', 'sand': 'd9bd82', 'sand2': 'cbad70', 'rock': '8d8f99', 'rock2': '74767f',
    'bark': '7a5236', 'leaf': '4f8f4a', 'leaf2': '62a356', 'leaf3': '3f7a45', 'stone': 'b9b4a7', 'stone2': '9b968b',
    'stone3': '7f7b74', 'wood': '9c6b43', 'wood2': '83572f', 'skin': 'f0c39a', 'steel': 'd4dbe4', 'steel2': '9aa5b5',
    'gold': 'f2c14e', 'dark': '3a3d47', 'white': 'f4f1e8', 'hair': '4a3427',
    'team': None, 'team2': None, 'team3': None, 'glow': None, 'paving': '66646a',
}
TEAMS = {
    'blue': {'team': '3f7fd6', 'team2': '2c5fae', 'team3': '7db3f2', 'glow': '9fe0ff'},
    'red': {'team': 'd9534a', 'team2': 'a93a3a', 'team3': 'f29a7d', 'glow': 'ffc38a'},
}
INDEX = {name: i for i, name in enumerate(COLORS)}


def write_png(path, width, height, rows, kind=2):
    def chunk(kind, data):
        return struct.pack('>I', len(data)) + kind + data + struct.pack('>I', zlib.crc32(kind + data))
    raw = b''.join(b'\0' + bytes(row) for row in rows)
    with open(path, 'wb') as file:
        file.write(b'\x89PNG\r\n\x1a\n' + chunk(b'IHDR', struct.pack('>IIBBBBB', width, height, 8, kind, 0, 0, 0))
                   + chunk(b'IDAT', zlib.compress(raw, 9)) + chunk(b'IEND', b''))


def make_palette(team):
    size = CELLS * CELL_PIXELS
    rows = [[0] * (size * 3) for _ in range(size)]
    for name, index in INDEX.items():
        color = bytes.fromhex(TEAMS[team].get(name) or COLORS[name])
        for y in range(CELL_PIXELS):
            for x in range(CELL_PIXELS):
                place = (index % CELLS * CELL_PIXELS + x) * 3
                rows[index // CELLS * CELL_PIXELS + y][place:place + 3] = color
    write_png(os.path.join(HERE, f'palette-{team}.png'), size, size, rows)


class Shape:
    """Triangles with a colour each. x is to the right, y up, z forward; corners are clockwise seen from outside."""

    def __init__(self):
        self.triangles = []

    def face(self, color, *corners):
        for i in range(1, len(corners) - 1):
            self.triangles.append((color, corners[0], corners[i], corners[i + 1]))

    def prism(self, color, center, bottom, top, height, sides=4, turn=None, lid=None, tip=None):
        """From a polygon of one size to one of another, both (x, z) radii; a top of 0 is a tip."""
        turn = math.pi / sides if turn is None else turn
        def ring(radii, y):
            return [(center[0] + radii[0] * math.cos(turn + i * 2 * math.pi / sides) * (math.sqrt(2) if sides == 4 else 1), y,
                     center[2] + radii[1] * math.sin(turn + i * 2 * math.pi / sides) * (math.sqrt(2) if sides == 4 else 1)) for i in range(sides)]
        low, high = ring(bottom, center[1]), ring(top, center[1] + height)
        for i in range(sides):
            j = (i + 1) % sides
            if max(top) == 0:
                self.face(color, low[i], high[i], low[j])
            elif max(bottom) == 0:
                self.face(color, low[i], high[i], high[j])
            else:
                self.face(color, low[i], high[i], high[j], low[j])
        if max(top) > 0:
            self.face(lid or color, *reversed(high))
        if max(bottom) > 0:
            self.face(color, *low)

    def box(self, color, center, size, lid=None):
        self.prism(color, (center[0], center[1] - size[1] / 2, center[2]), (size[0] / 2, size[2] / 2), (size[0] / 2, size[2] / 2), size[1], 4, lid=lid)

    def ball(self, color, center, radii, rings=3, sides=6, turn=0):
        """A low sphere of cut rings."""
        for r in range(rings):
            a, b = math.pi * r / rings - math.pi / 2, math.pi * (r + 1) / rings - math.pi / 2
            low = (max(0, round(math.cos(a), 6)) * radii[0], max(0, round(math.cos(a), 6)) * radii[2])
            high = (max(0, round(math.cos(b), 6)) * radii[0], max(0, round(math.cos(b), 6)) * radii[2])
            y = center[1] + math.sin(a) * radii[1]
            before = len(self.triangles)
            self.prism(color, (center[0], y, center[2]), low, high, (math.sin(b) - math.sin(a)) * radii[1], sides, turn)
            # the lids between the rings are inside
            lids = (sides - 2) * ((max(high) > 0) + (max(low) > 0))
            if lids:
                del self.triangles[len(self.triangles) - lids:]
            assert len(self.triangles) > before

    def add(self, other, offset=(0, 0, 0), scale=1.0, turn=0.0, tilt=0.0):
        """Tilts about x, turns about y, then moves."""
        def place(p):
            x, y, z = (c * scale for c in p)
            y, z = y * math.cos(tilt) - z * math.sin(tilt), y * math.sin(tilt) + z * math.cos(tilt)
            x, z = x * math.cos(turn) + z * math.sin(turn), -x * math.sin(turn) + z * math.cos(turn)
            return (x + offset[0], y + offset[1], z + offset[2])
        for color, a, b, c in other.triangles:
            self.triangles.append((color, place(a), place(b), place(c)))
        return self


def write_for_teams(name, nodes, teams=tuple(TEAMS)):
    for team in teams:
        write_glb(f'{name}-{team}', nodes, f'Materials/{team.capitalize()}')


def mirrored(p):
    """The engine mirrors x and the corners' order on loading."""
    return (-p[0], p[1], p[2])


def corners(shape):
    """For each corner of each triangle: its place in the engine, and its place, normal and texture coordinates in the file."""
    for color, a, b, c in shape.triangles:
        u, v = [b[i] - a[i] for i in range(3)], [c[i] - a[i] for i in range(3)]
        # clockwise from outside in a left-handed space: this cross product points outwards
        n = (u[1] * v[2] - u[2] * v[1], u[2] * v[0] - u[0] * v[2], u[0] * v[1] - u[1] * v[0])
        length = math.sqrt(sum(x * x for x in n))
        if length < 1e-9:
            continue
        index = INDEX[color]
        for p in (a, c, b):
            cell = ((index % CELLS + 0.5) / CELLS, (index // CELLS + 0.5) / CELLS)
            yield p, (mirrored(p), mirrored([x / length for x in n]), cell)


class ModelFile:
    KINDS = {1: 'SCALAR', 2: 'VEC2', 3: 'VEC3', 4: 'VEC4', 16: 'MAT4'}
    COMPONENTS = {'f': 5126, 'H': 5123}

    def __init__(self):
        self.binary, self.views, self.accessors = b'', [], []

    def accessor(self, rows, code='f', bounds=False):
        data = b''.join(struct.pack(f'<{len(row)}{code}', *row) for row in rows)
        self.views.append({'buffer': 0, 'byteOffset': len(self.binary), 'byteLength': len(data)})
        self.binary += data + bytes(-len(data) % 4)
        limits = {'min': [min(column) for column in zip(*rows)], 'max': [max(column) for column in zip(*rows)]} if bounds else {}
        self.accessors.append({'bufferView': len(self.views) - 1, 'componentType': self.COMPONENTS[code], 'count': len(rows),
                               'type': self.KINDS[len(rows[0])], **limits})
        return len(self.accessors) - 1

    def attributes(self, vertices):
        return {'POSITION': self.accessor([v[0] for v in vertices], bounds=True), 'NORMAL': self.accessor([v[1] for v in vertices]),
                'TEXCOORD_0': self.accessor([v[2] for v in vertices])}

    def write(self, name, material, tops, nodes, meshes, **more):
        root = {'asset': {'version': '2.0'}, 'scene': 0, 'scenes': [{'nodes': tops}], 'nodes': nodes, 'meshes': meshes, **more,
                'materials': [{'name': material}], 'accessors': self.accessors, 'bufferViews': self.views,
                'buffers': [{'byteLength': len(self.binary)}]}
        text = json.dumps(root, separators=(',', ':')).encode()
        text += b' ' * (-len(text) % 4)
        with open(os.path.join(HERE, name + '.glb'), 'wb') as file:
            file.write(struct.pack('<4sII', b'glTF', 2, 12 + 8 + len(text) + 8 + len(self.binary)))
            file.write(struct.pack('<I4s', len(text), b'JSON') + text + struct.pack('<I4s', len(self.binary), b'BIN\0') + self.binary)


def write_glb(name, nodes, material='Materials/Blue'):
    """One node for each (name, shape, position)."""
    file, meshes, gltf_nodes = ModelFile(), [], []
    for node_name, shape, position in nodes:
        attributes = file.attributes([vertex for _, vertex in corners(shape)])
        meshes.append({'name': node_name, 'primitives': [{'attributes': attributes, 'material': 0}]})
        gltf_nodes.append({'name': node_name, 'mesh': len(meshes) - 1, 'translation': mirrored(position)})
    file.write(name, material, list(range(len(gltf_nodes))), gltf_nodes, meshes)
    print(f'{name}: {sum(len(s.triangles) for _, s, _ in nodes)} triangles')


class Figure:
    """One skin over bones. At rest no bone is turned, and all places are given in the figure's own space."""

    def __init__(self, *bones):
        """Each bone is (name, parent, place of its joint); the first is the top, and a parent stands before its children."""
        self.bones = {name: (parent, joint) for name, parent, joint in bones}
        self.parts = []

    def on(self, bone, below=None, lower_bone=None):
        """A shape that a bone moves. Its corners below a height go with another bone, and the skin between them stretches."""
        self.parts.append((Shape(), lambda p: lower_bone if below is not None and p[1] < below else bone))
        return self.parts[-1][0]

    def offset(self, bone):
        parent, joint = self.bones[bone]
        return [a - b for a, b in zip(joint, self.bones[parent][1] if parent else (0, 0, 0))]

    def write(self, name, clips, teams=tuple(TEAMS)):
        file, order = ModelFile(), list(self.bones)
        nodes = [{'name': bone, 'translation': mirrored(self.offset(bone))} for bone in order]
        for index, (parent, _) in enumerate(self.bones.values()):
            if parent:
                nodes[order.index(parent)].setdefault('children', []).append(index)
        nodes.append({'name': 'Body', 'mesh': 0, 'skin': 0})
        binds = [(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, *(-x for x in mirrored(joint)), 1) for _, joint in self.bones.values()]
        skin = {'joints': list(range(len(order))), 'skeleton': 0, 'inverseBindMatrices': file.accessor(binds)}
        mesh = self.mesh(file, order)
        animations = [self.animation(file, order, clip, *keys) for clip, keys in clips.items()]
        for team in teams:
            file.write(f'{name}-{team}', f'Materials/{team.capitalize()}', [0, len(order)], nodes, [mesh], skins=[skin], animations=animations)

    def mesh(self, file, order):
        """Every vertex is moved in every frame, so the triangles of a face share theirs."""
        known, indices = {}, []
        for shape, bone_of in self.parts:
            for p, vertex in corners(shape):
                rounded = tuple(tuple(round(x, 5) + 0.0 for x in part) for part in vertex)
                indices.append([known.setdefault((*rounded, order.index(bone_of(p))), len(known))])
        attributes = {**file.attributes(list(known)), 'JOINTS_0': file.accessor([(v[3], 0, 0, 0) for v in known], 'H'),
                      'WEIGHTS_0': file.accessor([(1, 0, 0, 0)] * len(known))}
        print(f'figure: {len(indices) // 3} triangles, {len(known)} vertices')
        return {'name': 'Body', 'primitives': [{'attributes': attributes, 'indices': file.accessor(indices, 'H'), 'material': 0}]}

    def animation(self, file, order, name, seconds, poses):
        """A pose is a part of the clip's length, and by bone the angles about x, y and z; 'shift' moves the top bone."""
        times = file.accessor([[part * seconds] for part, _ in poses], bounds=True)
        tracks = [(bone, 'rotation', [quaternion(*pose.get(bone, (0, 0, 0))) for _, pose in poses])
                  for bone in order if any(bone in pose for _, pose in poses)]
        if any('shift' in pose for _, pose in poses):
            places = [mirrored([a + b for a, b in zip(self.offset(order[0]), pose.get('shift', (0, 0, 0)))]) for _, pose in poses]
            tracks.append((order[0], 'translation', places))
        return {'name': name, 'samplers': [{'input': times, 'output': file.accessor(values)} for _, _, values in tracks],
                'channels': [{'sampler': i, 'target': {'node': order.index(bone), 'path': path}} for i, (bone, path, _) in enumerate(tracks)]}


def quaternion(x, y, z):
    """The file's quaternion for the engine's angles: about z, then x, then y. A positive x tips what stands up forwards."""
    (sx, cx), (sy, cy), (sz, cz) = ((math.sin(math.radians(a) / 2), math.cos(math.radians(a) / 2)) for a in (x, y, z))
    return (cy * sx * cz + sy * cx * sz, cy * sx * sz - sy * cx * cz, sy * sx * cz - cy * cx * sz, cy * cx * cz + sy * sx * sz)


def cycle(pose_at, keys=12):
    return [(i / keys, pose_at(i / keys * math.tau)) for i in range(keys + 1)]


def idle(angle):
    breath = math.sin(angle)
    return {'shift': (0, -0.008 * (1 - breath), 0), 'Chest': (2 * breath, 0, 0), 'Head': (-2 * breath, 9 * math.cos(angle), 0),
            'ArmLeft': (0, 0, -2 * breath), 'ArmRight': (-3 * breath, 0, 2 * breath), 'Cape': (2 + 2 * breath, 0, 0)}


def walk(angle):
    """A foot comes down after a quarter and after three quarters."""
    swing, bounce = math.sin(angle), math.cos(2 * angle)
    return {'shift': (0, 0.02 + 0.035 * bounce, 0), 'Hips': (4, 7 * swing, 0), 'Chest': (4, -13 * swing, 0), 'Head': (-6, 6 * swing, 0),
            'LegLeft': (-42 * swing, 0, 0), 'LegRight': (42 * swing, 0, 0), 'ArmLeft': (24 * swing, 0, 0), 'ArmRight': (-20 * swing, 0, 0),
            'Cape': (9 - 6 * bounce, 0, 4 * swing)}


def fall(hip_height):
    """Backwards, until the figure lies on the ground."""
    def at(tilt, back, height, limp):
        return {'shift': (0, height - hip_height, -back), 'Hips': (-tilt, 0, 0), 'Chest': (12 * (1 - limp), 0, 0), 'Head': (8 * limp, 35 * limp, 0),
                'ArmLeft': (-25, 0, -60 * limp), 'ArmRight': (-25, 0, 60 * limp), 'Weapon': (-15 * limp, 0, 0), 'Cape': (-22 * limp, 0, 0),
                'LegLeft': (-20 * limp, 0, -12 * limp), 'LegRight': (-8 * limp, 0, 12 * limp)}
    return [(0, {}), (0.25, at(18, 0.08, hip_height + 0.05, 0.2)), (0.5, at(50, 0.18, hip_height, 0.6)), (0.7, at(90, 0.25, 0.2, 1)),
            (0.85, at(82, 0.27, 0.25, 1)), (1, at(90, 0.28, 0.2, 1))]


def blow(twist, lean, arm, weapon):
    """A pose of a strike. The head keeps looking at the enemy."""
    return {'Chest': (lean, twist, 0), 'Head': (-lean / 2, -twist * 0.7, 0), 'ArmLeft': (-twist * 0.6, 0, 0), 'ArmRight': (arm, 0, 0),
            'Weapon': (weapon, 0, 0), 'Cape': (5 - lean, 0, 0)}


def make_panel():
    """A white rectangle with round corners, for buttons and bars: it is stretched in the middle."""
    size, radius = 32, 10
    rows = []
    for y in range(size):
        row = []
        for x in range(size):
            dx = max(radius - x - 0.5, x + 0.5 - (size - radius), 0)
            dy = max(radius - y - 0.5, y + 0.5 - (size - radius), 0)
            row += [255, 255, 255, round(255 * min(1, max(0, radius - math.hypot(dx, dy) + 0.5)))]
        rows.append(row)
    write_png(os.path.join(HERE, '..', 'Ui', 'panel.png'), size, size, rows, kind=6)


def soldier():
    hand = (0.3, 0.45, 0.08)
    figure = Figure(('Hips', None, (0, 0.3, 0)), ('Chest', 'Hips', (0, 0.4, 0)), ('Head', 'Chest', (0, 0.66, 0)),
                    ('ArmLeft', 'Chest', (-0.24, 0.62, 0)), ('ArmRight', 'Chest', (0.24, 0.62, 0)), ('Weapon', 'ArmRight', hand),
                    ('LegLeft', 'Hips', (-0.13, 0.3, 0)), ('LegRight', 'Hips', (0.13, 0.3, 0)))
    for side, leg in ((-1, 'LegLeft'), (1, 'LegRight')):
        figure.on(leg).box('dark', (side * 0.13, 0.12, 0), (0.16, 0.24, 0.24))
    body = figure.on('Chest', 0.4, 'Hips')
    body.prism('team', (0, 0.22, 0), (0.27, 0.2), (0.2, 0.16), 0.42, 6)
    body.prism('team2', (0, 0.2, 0), (0.29, 0.22), (0.27, 0.2), 0.12, 6)
    head = figure.on('Head')
    head.ball('skin', (0, 0.78, 0), (0.17, 0.17, 0.17))
    head.prism('steel', (0, 0.8, 0), (0.2, 0.2), (0.14, 0.14), 0.1, 6)
    head.prism('steel', (0, 0.9, 0), (0.14, 0.14), (0, 0), 0.12, 6)
    spear = Shape()
    spear.prism('wood', (0, -0.3, 0), (0.025, 0.025), (0.025, 0.025), 0.95, 4)
    spear.prism('steel', (0, 0.65, 0), (0.06, 0.03), (0, 0), 0.22, 4)
    figure.on('Weapon').add(spear, hand, tilt=0.45)
    figure.on('ArmLeft').prism('team3', (-0.3, 0.32, 0.12), (0.05, 0.16), (0.05, 0.16), 0.3, 4)
    thrust = [(0, blow(0, 0, 0, 0)), (0.16, blow(24, -6, 35, 20)), (0.36, blow(-28, 16, -60, 108)), (0.55, blow(-24, 13, -52, 100)),
              (1, blow(0, 0, 0, 0))]
    figure.write('soldier', {'Idle': (2.2, cycle(idle)), 'Walk': (0.52, cycle(walk)), 'Strike': (0.45, thrust), 'Fall': (0.55, fall(0.3))})


def hero():
    hand = (0.42, 0.56, 0.1)
    figure = Figure(('Hips', None, (0, 0.45, 0)), ('Chest', 'Hips', (0, 0.66, 0)), ('Head', 'Chest', (0, 1.06, 0)),
                    ('ArmLeft', 'Chest', (-0.36, 0.96, 0)), ('ArmRight', 'Chest', (0.36, 0.96, 0)), ('Weapon', 'ArmRight', hand),
                    ('Cape', 'Chest', (0, 1.04, -0.22)), ('LegLeft', 'Hips', (-0.16, 0.42, 0)), ('LegRight', 'Hips', (0.16, 0.42, 0)))
    for side, name in ((-1, 'Left'), (1, 'Right')):
        figure.on('Leg' + name).box('dark', (side * 0.16, 0.17, 0), (0.2, 0.34, 0.28))
        arm = figure.on('Arm' + name)
        arm.ball('gold', (side * 0.36, 0.98, 0), (0.17, 0.13, 0.17))
        arm.prism('steel2', (side * 0.38, 0.55, 0), (0.09, 0.09), (0.1, 0.1), 0.38, 5)
    body = figure.on('Chest', 0.8, 'Hips')
    body.prism('team', (0, 0.3, 0), (0.34, 0.26), (0.24, 0.19), 0.4, 6)
    body.prism('steel', (0, 0.62, 0), (0.26, 0.2), (0.33, 0.24), 0.42, 6)
    body.prism('gold', (0, 0.6, 0), (0.28, 0.22), (0.28, 0.22), 0.08, 6)
    head = figure.on('Head')
    head.ball('skin', (0, 1.22, 0.02), (0.19, 0.2, 0.19), 4, 8)
    head.prism('steel', (0, 1.24, 0), (0.23, 0.23), (0.17, 0.17), 0.14, 8)
    head.prism('steel', (0, 1.38, 0), (0.17, 0.17), (0, 0), 0.12, 8)
    head.box('team', (0, 1.48, -0.05), (0.06, 0.2, 0.34))
    # a cape that hangs behind and opens downwards
    cape = figure.on('Chest', 0.8, 'Cape')
    cape.face('team2', (-0.24, 1.04, -0.22), (0.24, 1.04, -0.22), (0.4, 0.18, -0.46), (-0.4, 0.18, -0.46))
    cape.face('team2', (-0.24, 1.04, -0.22), (-0.4, 0.18, -0.46), (0.4, 0.18, -0.46), (0.24, 1.04, -0.22))
    sword = Shape()
    sword.box('wood2', (0, 0.06, 0), (0.06, 0.2, 0.06))
    sword.box('gold', (0, 0.18, 0), (0.3, 0.06, 0.09))
    sword.prism('steel', (0, 0.2, 0), (0.075, 0.025), (0.06, 0.02), 0.72, 4)
    sword.prism('steel', (0, 0.92, 0), (0.06, 0.02), (0, 0), 0.16, 4)
    figure.on('Weapon').add(sword, hand, tilt=0.7)
    slash = [(0, blow(0, 0, 0, 0)), (0.18, blow(26, -8, -125, 55)), (0.3, blow(-8, 8, -95, 105)), (0.42, blow(-32, 18, -40, 105)),
             (0.6, blow(-28, 14, -30, 95)), (1, blow(0, 0, 0, 0))]
    clips = {'Idle': (2.6, cycle(idle)), 'Walk': (0.48, cycle(walk)), 'Strike': (0.5, slash), 'Fall': (0.55, fall(0.45))}
    figure.write('hero', clips, ['blue'])


def tower():
    t = Shape()
    t.prism('stone3', (0, 0, 0), (1.25, 1.25), (1.1, 1.1), 0.4, 8)
    t.prism('stone', (0, 0.4, 0), (0.9, 0.9), (0.7, 0.7), 2.6, 8)
    t.prism('team', (0, 1.5, 0), (0.83, 0.83), (0.81, 0.81), 0.3, 8)
    t.prism('stone2', (0, 3.0, 0), (0.72, 0.72), (1.0, 1.0), 0.35, 8)
    for i in range(8):
        angle = i * math.pi / 4
        t.add(Shape().add(make_box('stone', (0.42, 0.4, 0.24))), (math.cos(angle) * 0.86, 3.55, math.sin(angle) * 0.86), turn=math.pi / 2 - angle)
    t.prism('stone3', (0, 3.35, 0), (0.35, 0.35), (0.22, 0.22), 0.35, 6)
    crystal = Shape()
    crystal.prism('glow', (0, -0.5, 0), (0, 0), (0.32, 0.32), 0.45, 6)
    crystal.prism('team3', (0, -0.05, 0), (0.32, 0.32), (0, 0), 0.7, 6)
    write_for_teams('tower', [('Body', t, (0, 0, 0)), ('Crystal', crystal, (0, 4.35, 0))])


def make_box(color, size):
    shape = Shape()
    shape.box(color, (0, 0, 0), size)
    return shape


def base():
    b = Shape()
    b.prism('stone3', (0, 0, 0), (3.1, 3.1), (2.9, 2.9), 0.3, 8)
    b.prism('stone', (0, 0.3, 0), (2.4, 2.4), (2.2, 2.2), 0.35, 8)
    b.prism('team', (0, 0.65, 0), (1.5, 1.5), (1.3, 1.3), 0.25, 8)
    for i in range(4):
        angle = i * math.pi / 2 + math.pi / 4
        x, z = math.cos(angle) * 1.95, math.sin(angle) * 1.95
        b.prism('stone2', (x, 0.6, z), (0.3, 0.3), (0.2, 0.2), 1.9, 6)
        b.prism('gold', (x, 2.5, z), (0.28, 0.28), (0.22, 0.22), 0.14, 6)
        b.prism('team3', (x, 2.64, z), (0.18, 0.18), (0, 0), 0.45, 6)
    crystal = Shape()
    crystal.prism('team2', (0, -1.1, 0), (0, 0), (0.75, 0.75), 1.0, 6)
    crystal.prism('team', (0, -0.1, 0), (0.75, 0.75), (0.62, 0.62), 0.5, 6)
    crystal.prism('glow', (0, 0.4, 0), (0.62, 0.62), (0, 0), 1.2, 6)
    write_for_teams('base', [('Body', b, (0, 0, 0)), ('Crystal', crystal, (0, 2.2, 0))])


def trees():
    pine = Shape()
    pine.prism('bark', (0, 0, 0), (0.16, 0.16), (0.12, 0.12), 0.7, 6)
    for i, color in enumerate(('leaf3', 'leaf', 'leaf2')):
        pine.prism(color, (0, 0.6 + i * 0.75, 0), (0.95 - i * 0.2, 0.95 - i * 0.2), (0, 0), 1.25 - i * 0.1, 7, turn=i * 0.4)
    write_glb('pine', [('Tree', pine, (0, 0, 0))])
    oak = Shape()
    oak.prism('bark', (0, 0, 0), (0.2, 0.2), (0.14, 0.14), 1.1, 6)
    oak.ball('leaf', (0, 1.75, 0), (0.95, 0.8, 0.95), 4, 7)
    oak.ball('leaf2', (0.5, 2.1, 0.25), (0.6, 0.5, 0.6), 3, 6, 0.5)
    oak.ball('leaf3', (-0.5, 1.6, -0.3), (0.6, 0.5, 0.6), 3, 6, 0.9)
    write_glb('oak', [('Tree', oak, (0, 0, 0))])
    stones = Shape()
    stones.ball('rock', (0, 0.15, 0), (0.55, 0.4, 0.45), 3, 6, 0.3)
    stones.ball('rock2', (0.55, 0.08, 0.2), (0.3, 0.24, 0.28), 3, 5, 0.8)
    write_glb('stones', [('Stones', stones, (0, 0, 0))])


def river(z):
    """How far the river's middle lies left of the bridge's."""
    return math.sin(z * 0.28) * 1.1


SHORE = -0.1  # the height at which grass gives way to sand


def part_of(triangle, height, above):
    """The corners of what lies above or below a height."""
    kept = []
    for a, b in zip(triangle, triangle[1:] + triangle[:1]):
        if (a[1] > height) == above:
            kept.append(a)
        if (a[1] > height) != (b[1] > height):
            low, high = sorted((a, b), key=lambda p: p[1])  # the neighbour gets the very same corner
            kept.append(tuple(p + (q - p) * (height - low[1]) / (high[1] - low[1]) for p, q in zip(low, high)))
    return kept


def ground():
    """The lane runs along x, and the river's bed along z in the middle. What the camera sees beyond it is only land."""
    rng = random.Random(4)
    land = Shape()
    def height(x, z):
        bank = max(0.0, 1 - abs(x + river(z)) / 3.2)
        edge = max(0.0, abs(z) - 9) * 0.12 + max(0.0, abs(x) - 33) * 0.1
        return edge - (0.75 + edge) * min(1, bank * 1.6)
    step = 2
    columns, rows = 25, 10
    points = {}
    for i in range(-columns, columns + 1):
        for j in range(-rows, rows + 6):
            x, z = i * step, j * step
            jitter = 0.45 if abs(z) > 4 else 0.0
            px, pz = x + rng.uniform(-jitter, jitter), z + rng.uniform(-jitter, jitter)
            points[i, j] = (px, height(px, pz), pz)
    for i in range(-columns, columns):
        for j in range(-rows, rows + 5):
            a, b, c, d = points[i, j], points[i, j + 1], points[i + 1, j + 1], points[i + 1, j]
            for triangle in ((a, b, c), (a, c, d)):
                land.face(rng.choice(('grass', 'grass', 'grass2')), *part_of(triangle, SHORE, above=True))
                land.face('sand2', *part_of(triangle, SHORE, above=False))
    lane = Shape()
    for i in range(-29, 29):
        x = i
        if abs(x + 0.5) < 3.3:
            continue
        wobble = lambda k: 2.1 + 0.22 * math.sin(k * 1.7) + 0.15 * math.sin(k * 0.6)
        lane.face('sand', (x, 0.02, -wobble(x)), (x, 0.02, wobble(x + 9)), (x + 1, 0.02, wobble(x + 10)), (x + 1, 0.02, -wobble(x + 1)))
    for side in (-1, 1):  # a round place under each base, dark enough for its lamp to show
        places = [(side * 28 + math.cos(i * math.pi / 8) * 5.2, 0.03, math.sin(i * math.pi / 8) * 5.2) for i in range(16)]
        lane.face('paving', *reversed(places))
    bridge = Shape()
    for i in range(14):
        x = -3.25 + i * 0.5
        rise = 0.28 * math.cos(x / 3.5 * math.pi / 2)
        bridge.add(make_box(('wood', 'wood2')[i % 2], (0.46, 0.12, 4.4)), (x, rise, 0))
    for side in (-1, 1):
        for i in range(5):
            x = -3.0 + i * 1.5
            bridge.add(make_box('wood2', (0.16, 0.8, 0.16)), (x, 0.3 + 0.28 * math.cos(x / 3.5 * math.pi / 2), side * 2.1))
        bridge.add(make_box('wood', (6.4, 0.1, 0.12)), (0, 0.86, side * 2.1))
    write_glb('ground', [('Land', land, (0, 0, 0)), ('Lane', lane, (0, 0, 0)), ('Bridge', bridge, (0, 0, 0))])
    water = Shape()
    water.face('white', (-4.5, 0, -20), (-4.5, 0, 30), (4.5, 0, 30), (4.5, 0, -20))
    write_glb('water', [('Water', water, (0, 0, 0))], 'Materials/Water')


def paths():
    """Where the middle of a fighter can be: the field, flat, without the river beside the bridge and what stands in the way."""
    with open(os.path.join(HERE, '..', 'Scenes', 'battle.scene')) as file:
        things = re.findall(r'"Templates/(Pine|Oak|Stones)", "position": (\[.*?\]).*"scale": \[(.*?),', file.read())
    circles = [(*json.loads(place)[::2], 0.45 + float(size) * (0.65 if kind == 'Stones' else 0.45)) for kind, place, size in things]
    for side in (-1, 1):  # as Game/Battle/Battle.cs builds them
        circles += [(side * 12.5, 3.4, 1.7), (side * 28, 0, 3.35)]
    def room(x, z):
        dry = max(min(abs(x + river(z)) - 2.7, max(abs(x) - 3.6, abs(z) - 2.6)), 1.7 - abs(z))
        return min(dry, *(math.hypot(x - cx, z - cz) - radius for cx, cz, radius in circles))
    columns, rows = 102, 24
    points = {(i, j): (68 * (i / columns - 0.5), 16 * (j / rows - 0.5)) for i in range(columns + 1) for j in range(rows + 1)}
    rooms = {key: room(*point) for key, point in points.items()}
    def rim(a, b):
        share = min(0.85, max(0.15, rooms[a] / (rooms[a] - rooms[b])))
        return tuple(p + (q - p) * share for p, q in zip(points[a], points[b]))
    known, indices = {}, []
    for i in range(columns):
        for j in range(rows):
            for triangle in (((i, j), (i + 1, j + 1), (i, j + 1)), ((i, j), (i + 1, j), (i + 1, j + 1))):
                kept = []
                for a, b in zip(triangle, triangle[1:] + triangle[:1]):
                    kept += [points[a]] * (rooms[a] > 0) + ([rim(*sorted((a, b)))] if (rooms[a] > 0) != (rooms[b] > 0) else [])
                for k in range(1, len(kept) - 1):
                    indices += [[known.setdefault(corner, len(known))] for corner in (kept[0], kept[k], kept[k + 1])]
    file = ModelFile()
    places = file.accessor([mirrored((x, 0, z)) for x, z in known], bounds=True)
    mesh = {'name': 'Field', 'primitives': [{'attributes': {'POSITION': places}, 'indices': file.accessor(indices, 'H'), 'material': 0}]}
    file.write('paths', 'Materials/Blue', [0], [{'name': 'Field', 'mesh': 0}], [mesh])
    print(f'paths: {len(indices) // 3} triangles')


def small_things():
    shot = Shape()
    shot.ball('glow', (0, 0, 0), (0.16, 0.16, 0.16), 3, 6)
    write_for_teams('shot', [('Shot', shot, (0, 0, 0))])


if __name__ == '__main__':
    for team in TEAMS:
        make_palette(team)
    make_panel()
    soldier()
    hero()
    tower()
    base()
    trees()
    ground()
    paths()
    small_things()
