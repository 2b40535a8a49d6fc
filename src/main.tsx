/*
 * Starts the program: both set-up calls run before the first render, which needs an element with
 * the id root.
 */
import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import { AppRoot } from './app/AppRoot';
import { initNativeApp } from './core/native/shell';
import { guardPresses } from './core/ui/controls/onePress';
import './styles.css';

initNativeApp();
guardPresses();
createRoot(document.getElementById('root') as HTMLElement).render(
  <StrictMode>
    <AppRoot />
  </StrictMode>,
);
