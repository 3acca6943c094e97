// Animates the small life around an activity's scenery (`life/`) with one clock. This life moves on its own and never
// reacts to a tap.

export interface AmbientPiece {
  update(time: number, dt: number, reduced: boolean): void;
}

export class AmbientSet {
  private readonly pieces: AmbientPiece[] = [];
  private time = 0;

  get parts(): readonly AmbientPiece[] {
    return this.pieces;
  }

  get clock(): number {
    return this.time;
  }

  add<T extends AmbientPiece>(piece: T): T {
    this.pieces.push(piece);
    return piece;
  }

  update(dt: number, reduced: boolean): void {
    if (!(dt >= 0)) return;
    this.time += dt;
    for (const piece of this.pieces) piece.update(this.time, dt, reduced);
  }
}
