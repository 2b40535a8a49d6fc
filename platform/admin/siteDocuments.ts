/*
 * Gives visitors the shown version of a text, and operators its history with the means to publish
 * and to go back. Routes for one document pass through edit, which settles who is asking and which
 * key is meant, and both writing routes end in store. A rollback overwrites nothing, as it
 * publishes the old text once more.
 */
import type { Context } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import type { Published } from './siteDocumentRecords.ts';

/**
 * The position plus one is the document's id in the log, so terms is 2; a new key belongs at the
 * end, or the later ids shift.
 */
const keys = ['help', 'terms', 'privacy', 'cookies', 'contact', 'announcements'];

/** The site's texts: visitors read them, operators write them. */
export const siteDocuments: Feature = (api, platform) => {
  const { versionsOf, publish, shown } = platform.siteDocuments;

  api.get('/documents/:key', (c) => {
    const { title, content } = shown(c.req.param('key')) ?? refuse(404, 'This document does not exist.');
    return done(c, { title, content });
  });

  /** Who edits which document. */
  function edit(c: Context) {
    const operator = platform.operator(c, 'admin.documents.read');
    const key = c.req.param('key') ?? '';
    return keys.includes(key) ? { operator, key } : refuse(404, 'This document does not exist.');
  }

  function store(c: Context, action: string, document: Published) {
    const { operator, key } = edit(c);
    const version = publish(key, document);
    platform.logAndTell(operator, action, ['document', keys.indexOf(key) + 1], { key, version });
    return done(c, { version });
  }

  api.get('/admin/documents', (c) => {
    platform.operator(c, 'admin.documents.read');
    // A key without versions adds nothing to the list, as contact does until somebody publishes
    // it.
    const newest = keys.flatMap((doc_key) =>
      versionsOf(doc_key)
        .slice(0, 1)
        .map((one) => ({ doc_key, ...one })),
    );
    return done(c, newest);
  });

  api.get('/admin/documents/:key', (c) => done(c, versionsOf(edit(c).key)));

  api.put('/admin/documents/:key', async (c) => {
    const { title = '', content = '', status } = await bodyOf<Published>(c);
    return store(c, 'document.update', { title, content, status });
  });

  api.post('/admin/documents/:key/rollback/:version', (c) => {
    // Text that is no number becomes NaN, which equals no version and so ends in the 404 below.
    const number = Number(c.req.param('version'));
    const old = versionsOf(edit(c).key).find(({ version }) => version === number);
    if (!old) refuse(404, 'This version does not exist.');
    // Without a status publish takes active. Going back to 1 when there are three versions makes
    // version 4 with the text of 1.
    return store(c, 'document.rollback', { title: old.title, content: old.content });
  });
};
