import { expect, test } from 'vitest';
import { button, logIn, newPlayer, useClient } from './client';

const started = useClient();
