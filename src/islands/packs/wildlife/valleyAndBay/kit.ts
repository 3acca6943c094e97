// The wildlife kit, with the animals, plants and stations of the valley and the bay besides the jungle's.

import { Group } from 'three';
import type { Point } from '../../../../world/kit/drawn';
import { ANIMAL_PLACES, type AnimalRig, EARTH, TO_CHILD, WildlifeKit } from '../kit';
import { bear, dino, dressPenguin, seal } from './animals';
import { BAY_MOTIFS } from './bay';
import {
  BIOME_PALETTES,
  type Biome,
  type Motif,
  type NewMotif,
  type Species,
  type WildlifeConfig,
} from './config';
import { snowyBush } from './snowyBush';
import { fish, TOKENS, type Token } from './tokens';
import { VALLEY_MOTIFS } from './valley';

/**
 * Extends the jungle's kit so that the same calls also serve the new biomes. Each override handles
 * its new cases and leaves the others to the inherited code. A call to landmark runs the whole
 * path: it makes the animal and the station from one config, then joins them with the animal's
 * place and turn.
 */
const PENGUIN = 0x324d62;
/** Animals that are best known from the side: they stand sideways and turn only their heads to the child. */
const SLENDER: readonly Species[] = ['dino', 'seal'];
const SIDEWAYS = 1.3;
const ICE = { basin: 0xd5eafa, planks: 0xd0edf2 };
const NEW_MOTIFS = { ...VALLEY_MOTIFS, ...BAY_MOTIFS };
/**
 * A motif without an entry gives undefined. The lagoon's point is the top of its rock.
 */
const NEW_PLACES: typeof ANIMAL_PLACES & Partial<Record<Motif, Point>> = {
  ...ANIMAL_PLACES,
  lagoon: [-0.3, 0.56, 0.55],
};

/**
 * Tells the compiler too that the motif is a key of NEW_MOTIFS, which allows the lookup in motif.
 */
const isNew = (motif: Motif): motif is NewMotif => Object.hasOwn(NEW_MOTIFS, motif);

export class ValleyAndBayKit extends WildlifeKit {
  override animal(species: Species, colour = 0xeabf72): Group {
    const { c } = this;
    switch (species) {
      case 'penguin':
        return this.rigged(species, penguin => {
          // The bird has to exist first, since dressPenguin attaches the face to its rig's head.
          const rig = this.bird(penguin, { body: PENGUIN, belly: 0xffefd4, wings: PENGUIN });
          dressPenguin(c, penguin, rig, PENGUIN);
          return rig;
        });
      case 'dino':
        return this.rigged(species, animal => dino(c, animal, colour));
      case 'seal':
        return this.rigged(species, animal => seal(c, animal, colour));
      case 'bear':
        return this.rigged(species, animal => bear(c, animal, colour));
      default:
        return super.animal(species, colour);
    }
  }

  /** In the bay all food is fish. */
  override food(index: number, biome: Biome = 'jungle'): Group {
    if (biome !== 'polar') return super.food(index);
    const food = new Group();
    fish(this.c, food, index);
    return food;
  }

  token(kind: Token | 'food', index = 0, biome: Biome = 'jungle'): Group {
    if (kind === 'food') return this.food(index, biome);
    const token = new Group();
    TOKENS[kind](this.c, token, index);
    return token;
  }

  override plant(biome: Biome): Group {
    return biome === 'polar' ? snowyBush(this.c) : this.tree(BIOME_PALETTES[biome].plant);
  }

  override motif({ motif, biome, colors }: WildlifeConfig): Group {
    if (!isNew(motif)) {
      const { water } = BIOME_PALETTES[biome];
      const material = biome === 'polar' ? ICE : EARTH;
      // The callback remembers the biome, so inherited scenery that asks for food by index alone
      // gets fish in the bay.
      return this.scenery(motif, { ...material, water, food: index => this.food(index, biome) });
    }
    const station = new Group();
    NEW_MOTIFS[motif](this, station, colors[0]);
    return station;
  }

  override landmark(config: WildlifeConfig): Group {
    const animal = this.animal(config.animal, config.colors[1]);
    const turn = SLENDER.includes(config.animal) ? SIDEWAYS : TO_CHILD;
    const { head } = animal.userData.rig as AnimalRig;
    // Undoes the body's sideways turn, so that the head ends up at TO_CHILD; for animals that
    // already face that way the result is 0.
    if (head) head.rotation.y = TO_CHILD - turn;
    return this.visited(this.motif(config), animal, NEW_PLACES[config.motif], turn);
  }
}
