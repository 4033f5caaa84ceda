import type { Database } from 'better-sqlite3';

/** A line of the session log knows the tick that wrote it, and "Met" what had told of it when it was unticked. */
export function migrate(db: Database): void {
  db.exec(`
    ALTER TABLE knowledge ADD COLUMN unlearnt_at TEXT;
    UPDATE knowledge SET unlearnt_at = (
      SELECT max(created_at) FROM party_position
      WHERE status = 'active' AND arrived AND at_min <= known_from_min AND location_id IN
        (SELECT id FROM entity WHERE entity.id = knowledge.entity_id OR parent_id = knowledge.entity_id)
    ) WHERE field = 'met' AND status = 'defunct';

    UPDATE log_entry SET source = 'tick:met:' || entity_id
    WHERE source IS NULL AND EXISTS (
      SELECT 1 FROM entity
      WHERE entity.id = entity_id AND text IN ('Party met ' || name, 'Party visited ' || name)
    );

    CREATE TEMP TABLE ticked AS
      SELECT CASE WHEN secret_id IS NOT NULL THEN 'tick:secret:' || secret_id
                  WHEN type = 'CLUE' THEN 'tick:met:' || entity_id
                  ELSE 'tick:line:' || line.id END AS source,
             CASE kind WHEN 'discovery' THEN 'Party learned: ' WHEN 'scene' THEN 'Scene played: '
                       WHEN 'thread' THEN 'Followed up: ' ELSE 'Found: ' END
             || CASE WHEN secret_id IS NOT NULL AND trim(body) != '' THEN trim(body)
                     WHEN type = 'ENCOUNTER' THEN name
                     WHEN title != '' THEN title ELSE body END AS text
      FROM prep_item AS line LEFT JOIN entity ON entity.id = entity_id
      UNION ALL SELECT 'tick:secret:' || id, 'Party learned: ' || trim(text) FROM secret;
    CREATE INDEX temp.ticked_text ON ticked (text);
    UPDATE log_entry SET source = (SELECT source FROM ticked WHERE ticked.text = log_entry.text)
    WHERE source IS NULL AND kind IN ('secret', 'scene');
    DROP TABLE ticked;
  `);
}
