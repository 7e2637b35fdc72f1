/*
 * Turns protobuf schema texts into compact arrays, one list of fields for each message type. All
 * texts are parsed into one root before types are resolved, so a schema can refer to types from
 * another one regardless of their order.
 */
import protobuf from 'protobufjs';
import type { Shape, Shapes } from './layout';

/** Parses the schemas in data/protobuf. The client ships only the result, without the parser. */
export function shapesOf(schemas: Iterable<string>): Shapes {
  const root = new protobuf.Root();
  for (const schema of schemas) protobuf.parse(schema, root, { keepCase: true });
  root.resolveAll();
  // Collects the types at the root and one level below it, as in a package with a simple name.
  const types = [root, ...root.nestedArray]
    .flatMap((space) => (space instanceof protobuf.Namespace ? space.nestedArray : []))
    .filter((each) => each instanceof protobuf.Type);
  const shapes: Record<string, Shape[]> = {};
  for (const { name, fieldsArray } of types) {
    // Shapes are keyed by the bare name without its package, so a second type with that name would
    // replace the first.
    if (shapes[name]) throw new Error(`${name} is defined twice`);
    shapes[name] = fieldsArray.map(shapeOf);
  }
  return shapes;
}

function shapeOf(field: protobuf.Field): Shape {
  const type = field.resolvedType?.name ?? field.type;
  // The fourth element tells the forms apart: map<int32, int64> m = 12 becomes ['m', 12, 'int64',
  // 'int32'], a list has 'list' there, and a single field has none.
  if (field instanceof protobuf.MapField) return [field.name, field.id, type, field.keyType];
  return field.repeated ? [field.name, field.id, type, 'list'] : [field.name, field.id, type];
}
