/*
 * Plays four bot seats against up to three games, once without a show and once for each named
 * show, and prints one line of results per run. Every step moves a made-up clock on, advances the
 * room, lets all seats fire and passes the first seat's state through the wire format to the
 * adapter. Rewards the adapter shows are summed apart from the purses, so that the printed line
 * can compare the two.
 */
import { allGames } from './games';
import { seededRandom } from './random';
import { openRoom, stepRoom } from './rooms/open-room';
import { takeSeat, leaveSeat } from './rooms/seating';
import { fire } from './rooms/shooting';
import { stateFor } from './rooms/state';
import { openPurse } from './accounts/purse';
import { encodeFrame, decodeFrame } from '../v2/keel-client/wire-v4';
import { KeelPymAdapter } from '../v2/client/keel/pym/KeelPymAdapter';
/**
 * Only runs without a show take this long; a run with one lasts a minute.
 */
const minutes = Number(process.argv[2]??10);
const games = allGames();
for (const g of games.filter(g=>[7001,7003,7004].includes(g.published.sourceId))) {
 for (const show of [undefined,'wheel','chain','weapon','drill','firecracker','boss','dragon','roulette','draw','bowl','pick','lantern','tide']) {
  // Room and bots draw from this one sequence, so an extra draw anywhere shifts the ones after it.
  const random = seededRandom(11);
  let now = 1_000_000;
  const room = openRoom({id:'r1', rules:g.rules, tier:g.published.tiers[0]!, random, show}, now);
  const seats = Array.from({length:4},(_,i)=>takeSeat(room,{userId:'u'+i,displayId:'10000'+i,nickname:'n'},'s'+i,openPurse(1e12)));
  const scope={roomId:'r1',epoch:1,sessionId:'s0'};
  const tier=g.published.tiers[0]!;
  const selected:any={keel:{sourceId:g.published.sourceId},powers:tier.betUnits.map(Number),productId:'x',roomTypeId:'beginner',currency:{kind:'pym-credit',goldUnitsPerCoin:10000}};
  let st:any; const gw:any={selected,game:g.published,scope,identity:{userId:'u0'},get room(){return st}};
  const adapter=new KeelPymAdapter(gw);
  let shown=0; let seq=0; const refused:any={}; const power=room.bets[4]!; const kinds:any={}; let wonShown=[0,0,0,0]; let shownBefore=room.lastEvent;
  // The 0 ends as undefined, no paid weapon: with two paid types, seats 1 and 2 take them and seat
  // 3 wraps around to the 0.
  const paid=[0,...(g.published.presentation.paidBulletTypes??[])];
  let err='';
  // At 40 ms a step, ten minutes are 15_000 steps.
  const steps = 25*60*(show?1:minutes);
  for (let i=0;i<steps&&!err;i++){
    now+=40; stepRoom(room,now);
    for (const [k,s] of seats.entries()){ 
      const lock = random()<0.2; const target=[...room.fish.values()].find(f=>f.place.x>100&&f.place.x<1200&&f.place.y>100&&f.place.y<600);
      // A refusal carries a code and is counted; any other error ends the program.
      try{ fire(room,s,{seq:++seq,power,aim:{x:random()*1280,y:random()*720},mode:lock?'lock':'normal',weapon:k===0?undefined:paid[k%paid.length]||undefined,targetFishId:lock?target?.id:undefined,targetGeneration:lock?target?.generation:undefined},now);}catch(e:any){ if(!e.code) throw e; refused[e.code]=(refused[e.code]??0)+1} }
    st=decodeFrame(encodeFrame(stateFor(room,seats[0]!,shownBefore)));
    shownBefore=room.lastEvent;
    try { for (const p of adapter.receive(st)) { kinds[p.event]=(kinds[p.event]??0)+1; if(p.event==='impact'){ for(const c of p.body.combat.captures) {wonShown[p.body.combat.seat]!+=c.reward; const o:any=c.payout; for (const k of ['wheel','sourceBonus','magazineGrant','critical','bonus','sourceSpecialResult']) if(o[k]) kinds[k]=(kinds[k]??0)+1; } } } }
    catch(e:any){ err=e.stack; }
  }
  for (const s of seats) leaveSeat(room,s,now);
  const spent=seats.reduce((a,s)=>a+s.purse.spent,0), won=seats.reduce((a,s)=>a+s.purse.won,0);
  // The diff is what a purse won minus what the adapter showed for that seat, so 0 means they
  // agree.
  console.log(g.published.sourceId, show, 'rtp',(won/spent).toFixed(3),seats.map(s=>(s.purse.won/s.purse.spent).toFixed(2)).join(' '), JSON.stringify(kinds), JSON.stringify(refused), 'ok', seats.every(s=>s.purse.balance===1e12-s.purse.spent+s.purse.won&&s.purse.held===0), 'shown diff', seats.map((s,k)=>s.purse.won-wonShown[k]!).join(' '), err);
 }
}
