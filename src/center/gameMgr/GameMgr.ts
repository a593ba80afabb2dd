import { mergeUnique } from '../../libs/tool/mergeUnique';
import { gameFlow } from './gameFlow';
import { day } from './day';
import { duel } from './duel';
import { endless } from './endless';
import { offers } from './offers';
import { party } from './party';
import { removalFromMap } from './removalFromMap';
import { targeting } from './targeting';
import { sortie } from './sortie';
import { GameState } from './state';
import { healing } from './healing';
import { visibility } from './visibility';

const subjects = mergeUnique({
  gameFlow,
  day,
  duel,
  sortie,
  endless,
  party,
  removalFromMap,
  targeting,
  /** Visibility, draw order, sounds and the current map. */
  visibility,
  offers,
  healing,
});

type Subjects = typeof subjects;

/** The running game: its unsaved state, and the rules that change it. Each file in this folder covers one subject. */
export class GameMgr extends GameState {}

export interface GameMgr extends Subjects {}

Object.assign(GameMgr.prototype, subjects);
