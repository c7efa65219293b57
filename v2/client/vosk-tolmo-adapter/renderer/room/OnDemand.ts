import type { Undos } from '../../../vosk-page/Undos';

/** A piece that most rooms never need. It is made when it is first asked for. */
export class OnDemand<Piece extends { dispose(): void }> {
  private piece?: Piece;

  constructor(
    private readonly undos: Undos,
    private readonly make: () => Piece,
  ) {}

  get(): Piece {
    if (!this.piece) {
      const piece = (this.piece = this.make());
      this.undos.add(() => piece.dispose());
    }
    return this.piece;
  }

  get ifMade(): Piece | undefined {
    return this.piece;
  }
}
