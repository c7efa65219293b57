import { nameClass, type Constructor } from '../class-registry';
import { Component } from './component';

const classes = new Map<string, Constructor<Component>>();

/**
 * Stands for a class that the page doesn't have: a component with that class name and the fields that its package gives it,
 * and without behaviour. Whoever only reads what a game's artists have set needs none of its scripts.
 */
export function inertClass(name: string): Constructor<Component> {
  let made = classes.get(name);
  if (!made) {
    made = class extends Component {};
    nameClass(name, made);
    classes.set(name, made);
  }
  return made;
}
