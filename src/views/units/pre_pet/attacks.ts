import { defines, enums } from '../../../configs';
import { env, type Point } from '../../../engine';
import type { PetAttackOrder } from '../../../libs/payloads';
import { getRadian } from '../../../libs/tool/geometry';
import { muzzleFlash, shoot } from '../attack/shots';
import { foesOf, sides } from '../shared/foes';
import type { pre_pet } from './pre_pet';

const { audioType, bulletDamageType, hurtFromId, hurtType } = enums;

/** Layer of the quills. It is above all units and above the darkness of the night. */
const QUILL_LAYER = 'layer_effect2';

/**
 * A pounce consists of a leap and a landing, `POUNCE_DELAY` seconds apart. `POUNCE_HIT_AT` is when the landing hits, as
 * a fraction of its clip.
 */
const POUNCE_HIT_AT = 0.3;
const POUNCE_DELAY = 0.1;
/** Seconds between a shot and its sound. */
const SOUND_DELAY = 0.1;
/** A ring consists of `QUILL_COUNT` quills, which are fired in groups of three. */
const QUILL_COUNT = 12;
const QUILLS_PER_SHOT = 3;
const QUILL_ANGLE = 28.8;
const QUILL_TIME = 0.1;
const QUILL_SPEED = 600;
/** Chance that sand blinds its target, and duration of the blindness in seconds. */
const BLIND_CHANCE = 0.8;
const BLIND_TIME = 2;

/**
 * Returns the source of the pet's hits. A rival's pet counts as one of his heroes, and any other pet as the player's
 * own hero.
 */
const hitSourceOf = ({ isType }: pre_pet): typeof hurtFromId.gamePlayer | typeof hurtFromId.pvpEnemy =>
  isType === sides.rival ? hurtFromId.pvpEnemy : hurtFromId.gamePlayer;

const sound = (pet: pre_pet, clip: Parameters<typeof pet.gd.mgr_game.playAudio>[0]): void =>
  pet.gd.mgr_game.playAudio(clip);

/** Carries out a pet's attack. `damage` is the owner's attack multiplied by the factor of the pet's skill. */
export type PetAttack = (pet: pre_pet, order: PetAttackOrder, damage: number) => void;

/** The pet leaps at the enemy and hits all enemies around it. */
const pounce: PetAttack = (pet, { monId, pos }, damage) => {
  const foes = foesOf(pet.isType);
  const land = (at: Point): void => {
    sound(pet, audioType.hitfloor);
    const from = hitSourceOf(pet);
    const hurt = {
      fromID: from,
      from,
      atkNum: damage,
      audioType: '',
      hurtType: hurtType.normal,
      level: 0,
      isCrit: false,
      isNoMiss: false,
    } as const;
    const radius = pet.atkSkillInfo!.p2!;
    for (const id of foes.within(radius, at)) pet.emit(`onGameAtk${id}`, hurt);
  };
  pet.stop();
  pet.play('attack1', leap, POUNCE_HIT_AT, () => sound(pet, audioType.fly));
  function leap(): void {
    const { x, y } = foes.get(monId)?.ts.circlePos ?? pos;
    pet.node.setPosition(x, y);
    pet.isPlayAni = true;
    pet.scheduleOnce(() => {
      const end = (): void => {
        pet.endAttack(defines.petSkillCd);
        pet.stopWalking();
      };
      pet.play('attack2', end, POUNCE_HIT_AT, () => land({ x, y }));
    }, POUNCE_DELAY);
  }
};

const gun: PetAttack = (pet, { pos }, damage) => {
  const from = hitSourceOf(pet);
  const muzzle = pet.aimAt(pos);
  const shot = { fromID: from, from, atkNum: damage, atkPos: pos, imgName: 'bullet_10', isNoMiss: true } as const;
  shoot(
    pet.node.parent!,
    muzzle,
    { ...shot, damageType: bulletDamageType.shell, effectList: [18], shooterBody: pet.circlePos },
    { zIndex: pet.node.zIndex },
  );
  if (pet.n_lrWeapon2) muzzleFlash(pet.n_lrWeapon2, -13, 0, 6);
  pet.scheduleOnce(() => sound(pet, audioType.pao), SOUND_DELAY);
  pet.endAttack(defines.petDogSkillCd);
};

/** The pet fires quills in all directions. The first one flies straight down. */
const quillRing: PetAttack = (pet, _, damage) => {
  pet.endAttack(0);
  pet.scheduleOnce(() => sound(pet, audioType.xiandanqiang), SOUND_DELAY);
  pet.play('atk', () => {
    let quill = 0;
    const from = hitSourceOf(pet);
    const fly = (): void => {
      const { node } = pet;
      const layer = node.parent!.parent?.getChildByName(QUILL_LAYER) ?? node.parent!;
      for (let i = 0; i < QUILLS_PER_SHOT; i++) {
        const angle = getRadian(quill++ * QUILL_ANGLE);
        const atkPos = { x: node.x + Math.sin(angle), y: node.y - Math.cos(angle) };
        const shot = { fromID: from, from, atkNum: damage, atkPos, imgName: 'bullet_11', moveSpeed: QUILL_SPEED };
        shoot(layer, node, shot, { isPlain: true });
      }
    };
    pet.schedule(fly, QUILL_TIME, QUILL_COUNT / QUILLS_PER_SHOT);
  });
};

const sand: PetAttack = (pet, { pos }, damage) => {
  const from = hitSourceOf(pet);
  const isBlinding = pet.isCanBlind && env.random() < BLIND_CHANCE;
  if (isBlinding) pet.isCanBlind = false;
  const shot = { fromID: from, from, atkNum: damage, atkPos: pos, imgName: 'bullet_12', isNoMiss: true } as const;
  shoot(
    pet.node.parent!,
    pet.node,
    {
      ...shot,
      damageType: bulletDamageType.shell,
      effectList: [23],
      blindTime: isBlinding ? BLIND_TIME : 0,
    },
    { zIndex: pet.node.zIndex },
  );
  pet.scheduleOnce(() => sound(pet, audioType.pao), SOUND_DELAY);
  pet.endAttack(defines.petDogSkillCd);
};

export const attacksBySkillId: Partial<Record<number, PetAttack>> = { 4: pounce, 6: gun, 8: quillRing, 11: sand };
