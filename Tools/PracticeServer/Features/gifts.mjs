// Presents for those who sit at the table.
import { Currency, balances } from '../balances.mjs';
import { seatOf } from '../players.mjs';
import { GIFTS } from './Poker/room.mjs';

const refuse = message => ({ gotTableGifts: { error: { code: 403, error: 'no_gift', message }, table_gifts: [] } });

// From one who sits there, at his cost.
function buy(seat, { giftId, toName }) {
  const gift = GIFTS.find(({ id }) => id === Number(giftId));
  const receiver = seat.table.taken.find(({ person }) => person.cid === toName);
  const { currencies } = seat.person;
  if (!gift || !receiver || isLocked(gift, seat.person)) return refuse('This gift can’t be given');
  if (currencies[Currency.chips] < gift.price) return refuse('You need more chips for this gift');
  seat.table.room.pay(seat.person, -gift.price);
  seat.table.sendGift(seat, receiver, gift);
  return { balance_update: { currencies: balances(seat.person) } };
}

const isLocked = (gift, player) => gift.id > 11 && !(player?.level >= 10);

export const events = {
  get_gifts_data: (request, { player }) => ({ get_gifts_data: {
    gifts: GIFTS.map(gift => ({
      id: gift.id, order: gift.id, price: gift.price, locked: isLocked(gift, player), lock_text: isLocked(gift, player) ? 'Level 10' : '',
    })),
    gifts_data: { bundle_name: 'gifts_basic', version: 1 },
  } }),

  get_gifts({ action, ...request }, session) {
    const seat = seatOf(session);
    if (action === 'buyGift') return seat && buy(seat, request);
    const given = seat?.table.taken.filter(({ gift }) => gift?.until >= seat.table.gameNo) ?? [];
    return { gotTableGifts: { table_gifts: given.map(({ person, gift }) => ({ playerName: person.cid, giftExpire: gift.until, giftId: gift.id })) } };
  },
};
