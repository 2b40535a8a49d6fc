/*
 * Builds a comparator that subtracts the counts; only a difference of 0 lets the times decide.
 */
import { readDate } from '../texts/dates';

type Time = string | number | null | undefined;

/** Puts the most voted first and, among equals, the newest: `comments.toSorted(byVotes('likes'))`. */
export const byVotes =
  <Votes extends string>(votes: Votes) =>
  (one: VotedRecord<Votes>, other: VotedRecord<Votes>) =>
    countOf(other[votes]) - countOf(one[votes]) || timeOf(other.createdAt) - timeOf(one.createdAt);

type VotedRecord<Votes extends string> = { createdAt?: Time } & { [field in Votes]?: number | null };

/**
 * A missing count is NaN at first, and 0 keeps it from spoiling the subtraction.
 */
const countOf = (votes: unknown) => Number(votes) || 0;

const timeOf = (value: Time) => readDate(value)?.getTime() ?? 0;
