/** The features of each game. The room of a match brings them up one after the other. */
export const SHOWS: Readonly<Record<number, readonly string[]>> = {
  7001: ['wheel', 'boss', 'weapon', 'drill', 'tide'],
  7003: ['roulette', 'draw', 'bowl', 'cat', 'firecracker', 'chain', 'weapon', 'drill', 'nian', 'ring'],
  7004: ['pick', 'lantern', 'dragon', 'weapon', 'reindeer', 'ring'],
  14003: ['secret', 'roulette', 'freespin', 'laser', 'bomb', 'lightning', 'growup', 'lucky', 'wave'],
  38001: ['secret', 'roulette', 'freespin', 'laser', 'bomb', 'lightning', 'growup', 'lucky', 'wave', 'backpack'],
  38002: ['redenvelope', 'bigthree', 'bigfour', 'wendwheel', 'backpack', 'wave', 'boss', 'boss', 'boss', 'boss'],
  38003: ['lightning', 'bomb', 'props', 'boss', 'boss', 'boss'],
  5001: ['beam', 'bombs', 'lightning', 'growth', 'freeze'],
  5004: ['festival', 'laser', 'freeze'],
  5005: ['festival', 'freeze'],
  5009: ['beam', 'wheel', 'circle', 'bombs', 'pearl', 'addition', 'lightning', 'free-shots', 'growth', 'freeze'],
  21008: ['evolution', 'boss', 'gauss', 'lion', 'lightning', 'gauss', 'bear', 'whale'],
  7011: ['boss', 'gold', 'scratch', 'firecracker', 'hammer', 'free-shots', 'bowl', 'jackpot', 'jackpot'],
};
