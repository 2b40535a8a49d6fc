/*
 * Checks the small rules for documents without drawing anything: limits by plan, the cutting of
 * texts, titles from file names, and the path from an upload error through its code to the
 * wording.
 */
import { expect, test } from 'vitest';
import { ApiError } from '../../core/api/errors';
import { beginningOf, documentLimit, titleOf } from './documentRules';
import { uploadFailure } from './documentUpload';
import { knowledgeLabel } from './documentWords';

test('a plan decides how many documents there can be', () => {
  expect(['free', 'pro', 'max', 'team'].map(documentLimit)).toEqual([0, 1, 3, 0]);
});

test('a text keeps its first 5,000 characters, and none of them in half', () => {
  expect(beginningOf('灯'.repeat(6000))).toBe('灯'.repeat(5000));
  // This emoji takes two UTF-16 units. After 4,999 letters it would end at 5,001 and is dropped
  // whole; after 4,998 it ends at exactly 5,000 and stays.
  expect(beginningOf(`${'a'.repeat(4999)}🪔`)).toBe('a'.repeat(4999));
  expect(beginningOf(`${'a'.repeat(4998)}🪔 and more`)).toBe(`${'a'.repeat(4998)}🪔`);
});

test('a title is the name of the file without its ending', () => {
  expect(['meeting.notes.md', 'notes'].map(titleOf)).toEqual(['meeting.notes', 'notes']);
});

test.each([
  [new ApiError({ status: 409, body: { code: 'tier_limit_exceeded' } }), 'Tier document limit reached'],
  [new ApiError({ status: 502 }), 'Could not reach the knowledge-base service; please try again later'],
  [new ApiError({ status: 500 }), 'upload_failed_500'],
  [new ApiError({ lost: 'timeout' }), 'Network error'],
])('an upload that fails with %o reads "%s"', (error, text) => {
  expect(knowledgeLabel(uploadFailure(error))[0]).toBe(text);
});
