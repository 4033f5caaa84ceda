import type { Database } from 'better-sqlite3';

/** Creatures of the rules that add their proficiency bonus to initiative, once or twice. */
const QUICK = {
  once: `
    animated-armor animated-flying-sword animated-rug-of-smothering black-dragon-wyrmling
    blue-dragon-wyrmling bone-devil brass-dragon-wyrmling bronze-dragon-wyrmling chain-devil
    clay-golem cloaker cloud-giant copper-dragon-wyrmling darkmantle dragon-turtle erinyes
    fire-giant frost-giant gargoyle giant-ape giant-elk giant-shark glabrezu gladiator
    gold-dragon-wyrmling green-dragon-wyrmling guard-captain half-dragon hezrou hill-giant
    hobgoblin-captain hobgoblin-warrior horned-devil hydra ice-devil invisible-stalker mammoth
    marilith medusa mimic nalfeshnee night-hag pirate pirate-captain planetar purple-worm rakshasa
    red-dragon-wyrmling remorhaz silver-dragon-wyrmling spy stone-giant stone-golem storm-giant
    treant tyrannosaurus-rex vampire-familiar warrior-veteran werebear wereboar werewolf
    white-dragon-wyrmling wight young-black-dragon young-blue-dragon young-brass-dragon
    young-bronze-dragon young-copper-dragon young-gold-dragon young-green-dragon young-red-dragon
    young-silver-dragon young-white-dragon
  `,
  twice: `
    aboleth adult-black-dragon adult-blue-dragon adult-brass-dragon adult-bronze-dragon
    adult-copper-dragon adult-gold-dragon adult-green-dragon adult-red-dragon adult-silver-dragon
    adult-white-dragon ancient-black-dragon ancient-blue-dragon ancient-brass-dragon
    ancient-bronze-dragon ancient-copper-dragon ancient-gold-dragon ancient-green-dragon
    ancient-red-dragon ancient-silver-dragon ancient-white-dragon assassin balor iron-golem kraken
    lich mummy-lord pit-fiend roc roper solar sphinx-of-lore sphinx-of-valor tarrasque unicorn
    vampire
  `,
};

/**
 * Copies of the rules' creatures from before their initiative was known are as quick as the rules say.
 * Another Dexterity or rating that somebody gave them counts, and a figure of the game master's own stays.
 */
export function migrate(db: Database): void {
  db.exec('CREATE TEMP TABLE quick (key TEXT PRIMARY KEY, bonuses INTEGER, more INTEGER)');
  const add = db.prepare('INSERT INTO quick VALUES (?, ?, ?)');
  for (const key of QUICK.once.split(/\s+/).filter(Boolean)) add.run(`srd-2024_${key}`, 1, 0);
  for (const key of QUICK.twice.split(/\s+/).filter(Boolean)) add.run(`srd-2024_${key}`, 2, 0);
  add.run('srd-2024_archmage', 1, 1);
  db.exec(`
    UPDATE entity SET attributes = json_set(attributes, '$.statblock.initiative', printf('%+d',
      coalesce(attributes ->> '$.statblock.dex', 10) / 2 - 5
        + (2 + (max(1, CAST(attributes ->> '$.statblock.cr' AS INTEGER)) - 1) / 4)
          * bonuses + more))
    FROM quick
    WHERE quick.key = attributes ->> '$.source.key'
      AND json_type(attributes, '$.statblock') = 'object'
      AND coalesce(attributes ->> '$.statblock.initiative', '') = ''
      AND coalesce(attributes ->> '$.initiative', '') = '';
    DROP TABLE quick;
  `);
}
