/** An act with its number: its place, from 1, among the acts of its storyline by planned start. */
export interface NumberedAct {
  id: string;
  storylineId: string;
  number: number;
  title: string;
}

/** A card's part in an act. */
export interface ActMark {
  actId: string;
  storylineId: string;
  number: number;
  title: string;
}
