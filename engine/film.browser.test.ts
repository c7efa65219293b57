/*
 * Records small figures as films and plays them on a shared stage, where rows of letters or single
 * colours show what came out. `swimmer` supplies a figure of three nodes and the `pose` that
 * brings it to a frame; `Film.record` calls that for each frame in turn. The tests then check
 * playing, empty frames, clearing, colours, and the figures that a film has to refuse.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { ColorMatrixFilter, Film, SceneNode, type Stage } from './index';
import { expectColor, letterStage, picture, seen } from './testing/pictures';

let stage: Stage;
beforeAll(async () => void (stage = await letterStage()));
afterAll(() => stage.destroy());
beforeEach(() => stage.root.destroyChildren());

/**
 * The figures' letters are cuts of one picture, because a film can only hold pictures from a
 * single file.
 */
const letters = picture('rgb', 'wyc');
const letter = (column: number, row = 0) => letters.cut(column * 10, row * 10, 10, 10);

/** A red body whose green fin goes from left to right; the third frame has a yellow one above it. */
function swimmer() {
  const figure = new SceneNode().at(10, 0);
  figure.draw.image(letter(0), 0, 0);
  const fin = figure.add(new SceneNode());
  fin.draw.image(letter(1), 0, 0);
  const mark = figure.add(new SceneNode()).at(0, 10);
  mark.draw.image(letter(1, 1), 0, 0);
  // Sets everything that differs between frames from the number alone, so no frame depends on the
  // one before.
  const pose = (frame: number) => {
    fin.at(10 + frame * 10, 0);
    mark.visible = frame === 2;
  };
  return { figure, pose };
}

test('a film shows what the figure did, wherever it plays, and keeps its last frame', () => {
  const { figure, pose } = swimmer();
  const film = Film.record(figure, 3, pose)!;
  const node = stage.root.add(new SceneNode());
  // The figure itself never joins the stage. Its place at 10, 0 is part of the film, hence the dot
  // in front of "rg".
  const screening = node.draw.film(film);
  const other = stage.root.add(new SceneNode()).at(0, 40);
  // Both nodes play the same film, yet each keeps its own frame: this one stays at 1 while the
  // other changes.
  other.draw.film(film).show(1);
  // Frame 5 lies past the end and shows the last frame, 2; going back to 0 must hide the yellow
  // square again.
  const frames = [0, 1, 2, 5, 0].map((frame) => {
    screening.show(frame);
    return seen(stage).slice(0, 2);
  });
  expect(frames.map(([first]) => first)).toEqual(['.rg', '.r.g', '.r..g', '.r..g', '.rg']);
  expect(frames.map(([, second]) => second)).toEqual(['', '', '.y', '.y', '']);
  expect(seen(stage).at(-1)).toBe('.r.g');
  // The screening stands at frame 0, with red from 10 to 20 and green from 20 to 30. Mirrored
  // around x = 60, they land at 40 and 30.
  node.scaleX = -1;
  node.at(60, 0);
  expect(seen(stage)[0]).toBe('...gr');
});

test('a film may begin with nothing', () => {
  // Frame 0 draws nothing and so names no picture. The film must take its source from frame 1, or
  // `draw.film` would have nothing to show later.
  const film = Film.record(new SceneNode(), 2, (frame, { draw }) => void (frame && draw.image(letter(0), 0, 0)))!;
  const screening = stage.root.add(new SceneNode()).draw.film(film);
  expect(seen(stage)).toEqual([]);
  screening.show(1);
  expect(seen(stage)).toEqual(['r']);
  screening.show(0);
  expect(seen(stage)).toEqual([]);
});

test('a film that was cleared for a frame comes back whole', () => {
  const { figure, pose } = swimmer();
  const film = Film.record(figure, 3, pose)!;
  const { draw } = stage.root.add(new SceneNode());
  // The three changes run in order on the same drawing, each followed by a rendered frame.
  const shown = [() => draw.film(film), () => draw.clear(), () => draw.film(film)].map((change) => {
    change();
    return seen(stage)[0];
  });
  expect(shown).toEqual(['.rg', undefined, '.rg']);
});

test('a film keeps colours and shining parts, and takes those of its node', () => {
  const figure = new SceneNode();
  figure.draw.image(letter(0, 1), 0, 0, 10, 10, { alpha: 0.5 }).image(letter(0), 10, 0, 10, 10, { blend: 'add' });
  const node = stage.root.add(new SceneNode());
  // The blue belongs to the parent, so the alpha and filter of `shown` change the film and leave
  // the ground alone.
  node.draw.rect(0, 0, 20, 10, { fill: '#0000ff' });
  const shown = node.add(new SceneNode());
  shown.draw.film(Film.record(figure, 1, () => {})!);
  const expectColors = (left: string, right: string) => {
    expectColor(stage, 5, 5, left);
    expectColor(stage, 15, 5, right);
  };
  // White at half opacity over blue gives 128 of red and green; the red square is added and keeps
  // the blue at full.
  expectColors('#8080ff', '#ff00ff');
  shown.alpha = 0.5;
  expectColors('#4040ff', '#8000ff');
  shown.alpha = 1;
  // prettier-ignore
  shown.filters = [new ColorMatrixFilter([
    0, 0, 0, 0, 0,
    0, 1, 0, 0, 0,
    0, 0, 1, 0, 0,
    0, 0, 0, 1, 0,
  ])];
  // The matrix drops red: half white turns into half cyan, and the red square has nothing left to
  // add.
  expectColors('#0080ff', '#0000ff');
});

test.each<{ why: string; change: (figure: SceneNode) => void }>([
  { why: 'pictures of two files', change: ({ draw }) => draw.image(picture('w'), 0, 0) },
  { why: 'a clip', change: (figure) => (figure.clip = { x: 0, y: 0, width: 5, height: 5 }) },
  { why: 'another blend mode', change: (figure) => (figure.blend = 'multiply') },
])('a figure with $why can not be filmed', ({ change }) => {
  const { figure, pose } = swimmer();
  change(figure);
  // Recording stops at the first frame that the reader turns down, before a film is made.
  expect(Film.record(figure, 3, pose)).toBeUndefined();
});
