import type { MarlVexaArt } from '../art/MarlVexaArt';
import type { Room } from '../../room/Room';
import { Bets } from './fire/Bets';
import { Gun } from './fire/Gun';
import { MarlSea } from './MarlSea';
import type { Seats } from './seats/Seats';

/** A room with those who play in it: their seats, what they bet, and the player's own cannon. */
export class MarlTable extends MarlSea {
  readonly bets: Bets;
  readonly gun: Gun;
  /** How far the buttons at its sides reach into the safe area. Whatever comes and goes there keeps clear of them. */
  readonly edges = { left: 0, right: 0 };
  /** Set before any other part is made. */
  seats!: Seats;

  constructor(host: Room, art: MarlVexaArt) {
    super(host, art);
    this.bets = new Bets(this);
    this.gun = new Gun(this, this.bets);
    this.parts.add(this.bets);
    // Automatic fire that a show holds back goes on after it.
    this.port.stopFire = () => this.gun.stop(this.claims.holdsFire);
  }

  changeBet(step: -1 | 1): void {
    const { bets, host } = this;
    if (!bets.canChange(step)) return;
    host.endForBet();
    host.run(bets.change(step));
  }
}
